// Does not compile, on purpose: a test checks the file and line in the error message.
vec4 paint() { return vec4(missing); }
