/**
 * For what surrounds a password field: some browsers draw their own buttons into it, next to the one
 * of the kit that shows the password.
 */
export const HIDE_NATIVE_INPUT_BUTTONS = '[&_input::-ms-clear]:hidden [&_input::-ms-reveal]:hidden';
