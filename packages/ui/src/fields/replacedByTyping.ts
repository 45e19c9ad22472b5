import type { MouseEvent, SyntheticEvent } from 'react';

type FieldEvent = SyntheticEvent<HTMLInputElement>;

/** Fields whose whole text will be replaced by the next typed character. */
const old = new WeakSet<HTMLInputElement>();

export const isToBeReplaced = (field: HTMLInputElement) => old.has(field);

/** Selects the field's text, so that the next typed character replaces all of it. */
export function letTypingReplace(field: HTMLInputElement) {
  old.add(field);
  field.select();
}

/**
 * Event handlers for a field in which typing replaces the old number. The whole text is selected on focus, and again
 * after each click until something is typed.
 */
export const replacedByTyping = {
  onFocus({ currentTarget: field }: FieldEvent) {
    letTypingReplace(field);
  },
  onInput({ currentTarget: field }: FieldEvent) {
    old.delete(field);
  },
  /**
   * Clears the selection before the browser handles the press. Users can drag selected text to another place, so
   * browsers would not move the caret before the click. Without a selection, the caret moves at once, and users can
   * select a part of the text by dragging.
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
