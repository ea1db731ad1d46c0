# The app's fonts, copied beside the program, so that texts look the same on every machine.
set(TAVRO_FONTS
    open-sans/OpenSans-Regular.ttf
    open-sans/OpenSans-Italic.ttf
    open-sans/OpenSans-Semibold.ttf
    open-sans/OpenSans-SemiboldItalic.ttf
    open-sans/OpenSans-Bold.ttf
    open-sans/OpenSans-BoldItalic.ttf
    open-sans/OpenSans-ExtraBold.ttf
    material-design-icons-iconfont/MaterialIcons-Regular.ttf
    noto/NotoColorEmoji.ttf)

foreach(font ${TAVRO_FONTS})
    find_file(FONT_FILE ${font} PATHS /usr/share/fonts/truetype /usr/local/share/fonts NO_CACHE)
    if(FONT_FILE)
        get_filename_component(name ${font} NAME)
        configure_file(${FONT_FILE} ${PROJECT_BINARY_DIR}/assets/fonts/${name} COPYONLY)
    else()
        message(WARNING "Font ${font} not found: texts will use what the machine has. See packages.txt.")
    endif()
    unset(FONT_FILE)
endforeach()
