import type { SyntheticEvent } from 'react';

type FieldEvent = SyntheticEvent<HTMLInputElement>;

/** The fields in which something was typed since they took the focus. */
const typedIn = new WeakSet<HTMLInputElement>();

/**
 * Spread on a field whose next number takes the place of the last one. A press puts the caret into the text, also
 * where the focus is already: until something is typed, all of it is selected again.
 */
export const replacedByTyping = {
  onFocus({ currentTarget: field }: FieldEvent) {
    typedIn.delete(field);
    field.select();
  },
  onInput({ currentTarget: field }: FieldEvent) {
    typedIn.add(field);
  },
  onClick({ currentTarget: field }: FieldEvent) {
    const isCaret = field.selectionStart === field.selectionEnd;
    if (isCaret && !typedIn.has(field)) field.select();
  },
};
