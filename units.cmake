# Files compiled together, for speed. A file's unit follows from its own path, so a new file can't break others: only
# its own names can clash with theirs.

# Folders with units of their own, and how many: a hash of the name deals their files out. All other folders belong to
# the one above.
set(units
    sandbox 3
    src/app 1
    src/client 1
    src/client/api 1
    src/core 2
    src/dashboard 1
    src/dashboard/classic 1
    src/dashboard/personalised 3
    src/dashboard/shared 1
    src/devtools 1
    src/devtools/playground 3
    src/engine 4
    src/exercises 1
    src/exercises/comprehension 1
    src/exercises/dialogue 1
    src/exercises/reacting 1
    src/exercises/roleplay 2
    src/exercises/speaking 1
    src/exercises/typing 1
    src/exercises/writing 1
    src/lesson 2
    src/lesson/screens 1
    src/media 1
    src/media/recording 1
    src/model 1
    src/onboarding 1
    src/onboarding/account 1
    src/onboarding/questionnaire 1
    src/placement 3
    src/session 1
    src/session/state 1
    src/ui 1
    src/ui/controls 1
    src/ui/overlays 1
    src/ui/widgets 1
    tests/app 5
    tests/client 1
    tests/core 2
    tests/dashboard 2
    tests/devtools 1
    tests/engine 3
    tests/exercises 8
    tests/lesson 2
    tests/media 2
    tests/model 1
    tests/onboarding 2
    tests/placement 3
    tests/sandbox 1
    tests/session 2
    tests/ui 3)

function(tavro_units target)
    set_target_properties(${target} PROPERTIES UNITY_BUILD_MODE GROUP)
    get_target_property(sources ${target} SOURCES)
    foreach(source ${sources})
        cmake_path(GET source STEM name)
        cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${PROJECT_SOURCE_DIR} OUTPUT_VARIABLE folder)
        set(place -1)
        while(place EQUAL -1)
            cmake_path(GET folder PARENT_PATH folder)
            list(FIND units ${folder} place)
        endwhile()
        math(EXPR place "${place} + 1")
        list(GET units ${place} count)
        string(MD5 hash ${name})
        string(SUBSTRING ${hash} 0 7 hash)
        math(EXPR part "0x${hash} % ${count}")
        string(REPLACE / _ unit ${folder}_${part})
        set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${unit})
    endforeach()
endfunction()
