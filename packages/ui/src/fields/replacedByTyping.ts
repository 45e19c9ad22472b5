import type { MouseEvent, SyntheticEvent } from 'react';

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
  /**
   * A press on selected text may begin to drag it away, so browsers place the caret only after the click. With
   * nothing selected they do so at once, and dragging selects a part.
   */
  onMouseDown({ button, currentTarget: field }: MouseEvent<HTMLInputElement>) {
    field.focus({ preventScroll: true });
    if (button === 0 && !typedIn.has(field)) field.setSelectionRange(0, 0);
  },
  onClick({ currentTarget: field }: FieldEvent) {
    const isCaret = field.selectionStart === field.selectionEnd;
    if (isCaret && !typedIn.has(field)) field.select();
  },
};
