// For the test of error messages.
vec4 paint() { return vec4(missing); }
