import type { MouseEvent, SyntheticEvent } from 'react';

type FieldEvent = SyntheticEvent<HTMLInputElement>;

/** The fields whose number is still the old one. */
const old = new WeakSet<HTMLInputElement>();

export const isToBeReplaced = (field: HTMLInputElement) => old.has(field);

/** What is typed next takes the place of the whole text. */
export function letTypingReplace(field: HTMLInputElement) {
  old.add(field);
  field.select();
}

/**
 * Spread on a field whose next number takes the place of the last one. A press puts the caret into the text, also
 * where the focus is already: until something is typed, all of it is selected again.
 */
export const replacedByTyping = {
  onFocus({ currentTarget: field }: FieldEvent) {
    letTypingReplace(field);
  },
  onInput({ currentTarget: field }: FieldEvent) {
    old.delete(field);
  },
  /**
   * A press on selected text may begin to drag it away, so browsers place the caret only after the click. With
   * nothing selected they do so at once, and dragging selects a part.
   */
  onMouseDown({ button, currentTarget: field }: MouseEvent<HTMLInputElement>) {
    field.focus({ preventScroll: true });
    if (button === 0 && old.has(field)) field.setSelectionRange(0, 0);
  },
  onClick({ currentTarget: field }: FieldEvent) {
    const isCaret = field.selectionStart === field.selectionEnd;
    if (isCaret && old.has(field)) field.select();
  },
};
