// Ends what Declare.h or Describe.h began.
#undef RECORD
#undef MEMBER
#undef REQUIRED
#undef IF_SET
#undef ALWAYS
#undef IF_SET_AS
#undef END
#undef ENUM
#undef VALUE
#undef END_ENUM
