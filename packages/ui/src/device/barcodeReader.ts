import { useEffect, useEffectEvent } from 'react';
import { type Field, saveFieldState, writeInto } from '../fields/saveFieldState.ts';
import { toast } from '../overlays/toast.ts';
import { isTextEntry } from './textEntry.ts';

/*
 * A barcode reader types like a keyboard, into whatever has the focus, and ends its code with Enter or Tab. Its keys
 * are recognised by their speed.
 *
 * A code is removed from the field that it was typed into, and offered to the components that call `useScannedCode`. If
 * no component uses the code, the type of the field decides: a text field keeps the code, a search field replaces its
 * text by the code, and a number field drops the code.
 */

/** Pause between two keys, in milliseconds. If the pauses are shorter than this, a reader is typing. */
const readerPauseMs = 50;
/**
 * Number of characters after which a pause of up to `longestPauseMs` is allowed within a code. Wireless readers and
 * busy computers cause such pauses.
 */
const minLengthBeforePause = 3;
const longestPauseMs = 200;
/** Minimum length of a code. A person may type a shorter text as fast as a reader. */
const minCodeLength = 4;
/**
 * Minimum length of a code that ends with Tab. Also the length from which a fast text with digits is always a code:
 * people can type only short words that fast.
 */
const longCodeLength = 8;
/**
 * Maximum time per character of a code in a text field, in milliseconds on average. Slower texts may be words that a
 * person has typed. Not needed for texts that are certainly a code.
 */
const wordPaceMs = 25;
/** The same maximum for number fields and outside fields. Only needed if there was a pause within the text. */
const numberPaceMs = 40;
/** Time in milliseconds to wait for another key. If none follows, a person has pressed the last key. */
const shortcutDelayMs = 80;

interface CodeHandler {
  /** Returns true if the component has used the code. `canStay`: the focused field can keep the code as text. */
  onCode: (code: string, canStay: boolean) => boolean;
  /**
   * Called before the first key of a possible code. If the focus is outside fields, the keys may trigger actions of the
   * page. Returns a function that undoes these actions.
   */
  onMayBegin: () => () => void;
}

const doNothing = () => {};

/** Handlers of all components that call `useScannedCode`, the latest first. */
const codeHandlers: CodeHandler[] = [];

/** Characters that were typed at the speed of a reader. */
interface FastText {
  text: string;
  startedAt: number;
  /**
   * Up to two texts typed shortly before this one, the latest first. Each may be the beginning of the same code, or a
   * text that a person has typed.
   */
  textsBefore: FastText[];
  hasPause: boolean;
  /** The fields that the characters were typed into, each with a function that restores its former state. */
  restoreFields: Map<Field, () => void>;
  /** Functions that undo what the keys did outside fields. */
  undoActions: (() => void)[];
  /** Whether the text was a complete code. The next character then begins another text. */
  wasCode: boolean;
}

/** Text that the latest key belongs to. Undefined: the latest key came from a person. */
let currentText: FastText | undefined;
let lastKeyAt = Number.NEGATIVE_INFINITY;

const newFastText = (startedAt: number, textsBefore: FastText[] = []): FastText => ({
  text: '',
  startedAt,
  textsBefore,
  hasPause: false,
  restoreFields: new Map(),
  undoActions: codeHandlers.map(({ onMayBegin }) => onMayBegin()),
  wasCode: false,
});

function handleKeyDown(event: KeyboardEvent) {
  const { key, timeStamp } = event;
  // Autofill sends key events without a key, and readers send Shift before each capital letter.
  if (!key || key === 'Shift') return;
  const pauseMs = timeStamp - lastKeyAt;
  lastKeyAt = timeStamp;

  const isCharacter = key.length === 1 && !isSpaceAsClick(key);
  const isCodeEnd = key === 'Enter' || key === 'Tab';
  const mayBeReader = (isCharacter || isCodeEnd) && !isShortcut(event) && !isInPasswordField();
  if (!mayBeReader || pauseMs >= longestPauseMs) currentText = undefined;
  else if (pauseMs >= readerPauseMs) continueAfterPause(timeStamp, isCharacter);

  if (!mayBeReader) return settleShortcut({ isByPerson: true });
  const isByPerson = isCharacter ? addCharacter(event) : endText(event);
  settleShortcut({ isByPerson });
}

/**
 * Tells whether the key is a space that presses a button. Such a space is never part of a code, since codes don't begin
 * with a space.
 */
const isSpaceAsClick = (key: string) =>
  key === ' ' && (!currentText || currentText.wasCode) && !focusedField();

/**
 * Tells whether a person pressed the key as part of a shortcut, or holds it down. AltGr is no shortcut: it types
 * characters, and browsers report it as Ctrl and Alt together.
 */
const isShortcut = ({ ctrlKey, altKey, metaKey, repeat }: KeyboardEvent) =>
  ctrlKey !== altKey || metaKey || repeat;

/**
 * Tells whether the focus is in a field for a password or one-time code. Password managers type there as fast as a
 * barcode reader.
 */
const isInPasswordField = () =>
  document.activeElement?.matches(
    '[type=password],[autocomplete$=password],[autocomplete=one-time-code]',
  ) ?? false;

/**
 * Decides after a pause whether the next key belongs to the current text. If that text is still short, a person may
 * have typed it, and a new text begins.
 */
function continueAfterPause(now: number, isCharacter: boolean) {
  if (!currentText) return;
  if (currentText.text.length >= minLengthBeforePause) {
    currentText.hasPause = true;
    return;
  }
  const { textsBefore } = currentText;
  const lastTwoTexts = [{ ...currentText, textsBefore: [] }, ...textsBefore.slice(0, 1)];
  currentText = isCharacter ? newFastText(now, lastTwoTexts) : undefined;
}

let pendingShortcut = doNothing;
let shortcutTimer: ReturnType<typeof setTimeout> | undefined;

/** Runs the action of a key that was pressed outside fields, once it is certain that the key doesn't begin a code. */
export function unlessScanned(action: () => void) {
  pendingShortcut = action;
  shortcutTimer = setTimeout(() => settleShortcut({ isByPerson: true }), shortcutDelayMs);
}

/**
 * Runs the pending shortcut if a person pressed its key, and drops it otherwise. Called before the next key takes
 * effect, because that key may be meant for a field that the shortcut opens.
 */
function settleShortcut({ isByPerson }: { isByPerson: boolean }) {
  clearTimeout(shortcutTimer);
  const action = pendingShortcut;
  pendingShortcut = doNothing;
  if (isByPerson) action();
}

/**
 * Adds a character to the current text, or begins a new text. Returns whether a person may have pressed the previous
 * key.
 */
function addCharacter(event: KeyboardEvent): boolean {
  const field = focusedField();
  if (!currentText || currentText.wasCode) currentText = newFastText(event.timeStamp);
  const isFirst = currentText.text === '';
  // Keeps the key from triggering a shortcut: shortcuts ignore events whose default is prevented.
  if (!isFirst && !field) event.preventDefault();
  if (field && !currentText.restoreFields.has(field)) {
    currentText.restoreFields.set(field, saveFieldState(field));
  }
  currentText.text += event.key;
  return isFirst;
}

/** Handles Enter or Tab, which may end a code. Returns whether a person may have pressed the previous key. */
function endText(event: KeyboardEvent): boolean {
  const endedText = currentText;
  currentText = undefined;
  if (!endedText) return true;

  const isRepeatedEnd = endedText.wasCode;
  if (isRepeatedEnd) cancelEvent(event);
  if (isRepeatedEnd || handleCode(endedText, event)) {
    // Remembers the code, because some readers send Enter twice. The second Enter is then ignored.
    currentText = endedText;
    currentText.wasCode = true;
    return false;
  }
  // Outside fields, a single fast character before Enter shows that a reader is typing. Its Enter must not press a
  // button.
  if (event.key === 'Enter' && !endedText.hasPause && !focusedField()) event.preventDefault();
  return true;
}

/**
 * Delivers the code that ends with this key. If it is unclear where the code begins, shows a warning instead. Returns
 * false if the text isn't a code.
 */
function handleCode(endedText: FastText, event: KeyboardEvent): boolean {
  const candidates = candidatesOf(endedText);
  const longestCode = candidates.find((candidate) => isCode(candidate, event));
  if (!longestCode) return false;

  // Texts that were typed shortly before may be part of the code. The check digit shows which candidate is the whole
  // code.
  const code =
    candidates.length === 1 ? endedText : candidates.find(({ text }) => hasCheckDigit(text));
  if (code) {
    deliverCode(code, event);
  } else {
    undoKeys(longestCode);
    cancelEvent(event);
    toast.warning('O código pode não ter sido lido inteiro. Confira o campo e leia de novo.', {
      id: 'code-in-parts',
    });
  }
  return true;
}

/**
 * Returns all texts that may be the code: the last text alone, and joined with the texts before it. The longest comes
 * first.
 */
function candidatesOf(endedText: FastText): FastText[] {
  const candidates = [endedText];
  let longest = endedText;
  for (const textBefore of endedText.textsBefore) {
    longest = joinTexts(textBefore, longest);
    candidates.unshift(longest);
  }
  return candidates;
}

const joinTexts = (first: FastText, second: FastText): FastText => ({
  ...second,
  text: first.text + second.text,
  startedAt: first.startedAt,
  hasPause: true,
  // If both texts were typed into the same field, the state before the first text is restored.
  restoreFields: new Map([...second.restoreFields, ...first.restoreFields]),
  undoActions: [...second.undoActions, ...first.undoActions],
});

/**
 * Tells whether the last digit is the check digit of a product code (EAN or UPC): counted from the right, every second
 * digit is multiplied by 3, and the sum of all digits is a multiple of 10.
 *
 * A code of 14 digits never begins with 0. If a text of 14 digits does, a person has typed the 0 as the end of an
 * amount, right before a code of 13 digits was scanned.
 */
function hasCheckDigit(code: string): boolean {
  if (!/^(\d{8}|\d{12,13}|[1-9]\d{13})$/.test(code)) return false;
  const digitsFromRight = [...code].reverse().map(Number);
  const checksum = digitsFromRight.reduce((total, digit, index) => {
    const weight = index % 2 === 0 ? 1 : 3;
    return total + digit * weight;
  }, 0);
  return checksum % 10 === 0;
}

/** Tells whether a text that ends with this key is long and fast enough for a code. */
function isCode(
  { text, startedAt, textsBefore, hasPause }: FastText,
  { key, timeStamp }: KeyboardEvent,
): boolean {
  // A code that ends with Tab must be longer, because people and password managers also use Tab to go to the next
  // field.
  const minLength = key === 'Tab' ? longCodeLength : minCodeLength;
  if (text.length < minLength) return false;

  const field = focusedField();
  // Outside fields, people only press single keys, as shortcuts. If no such key came shortly before, the whole text was
  // typed by a reader.
  if (!field && textsBefore.length === 0) return true;
  const isNumber = !field || !isTextField(field);
  const isLongWithDigits = text.length >= longCodeLength && /\d/.test(text);
  if (!hasPause && (isNumber || isLongWithDigits)) return true;
  const averagePaceMs = (timeStamp - startedAt) / text.length;
  return averagePaceMs < (isNumber ? numberPaceMs : wordPaceMs);
}

function undoKeys({ restoreFields, undoActions }: FastText) {
  for (const undo of [...restoreFields.values(), ...undoActions]) undo();
}

/**
 * Passes a code to the handlers, the latest first, until one of them uses the code. If none does, the focused field
 * gets the code.
 */
function deliverCode(fastText: FastText, event: KeyboardEvent) {
  const { text: code } = fastText;
  const field = focusedField();
  if (field?.matches('[data-takes-codes=true]')) return enterCode(field, code, event);

  const textWithCode = field && canKeepCode(field, code) ? field.value : undefined;
  const canStay = textWithCode !== undefined;
  undoKeys(fastText);
  // Copied, because a handler may remove itself or others.
  const isTaken = [...codeHandlers].some(({ onCode }) => onCode(code, canStay));
  if (isTaken || !field || !canStay) return cancelEvent(event);
  if (field.type === 'search') return enterCode(field, code, event);

  writeInto(field, textWithCode);
  // Enter would submit the form. Tab moves on to the next field, as usual.
  if (event.key === 'Enter') cancelEvent(event);
}

/** Replaces the field's text by the code and presses Enter, even if the reader has sent Tab. */
function enterCode(field: Field, code: string, event: KeyboardEvent) {
  writeInto(field, code);
  if (event.key === 'Enter') return event.preventDefault();
  cancelEvent(event);
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
}

function cancelEvent(event: KeyboardEvent) {
  event.preventDefault();
  event.stopImmediatePropagation();
}

function focusedField(): Field | undefined {
  const { activeElement } = document;
  const isField =
    activeElement instanceof HTMLInputElement ||
    activeElement instanceof HTMLTextAreaElement ||
    activeElement instanceof HTMLSelectElement;
  return isField && isTextEntry(activeElement) ? activeElement : undefined;
}

/** Tells whether the field accepts codes as text and shows the whole code: some fields shorten or format their text. */
function canKeepCode(field: Field, code: string): boolean {
  const lettersAndDigits = (text: string) => text.replace(/[^\p{L}\d]/gu, '').toLowerCase();
  const refusesCodes = field.matches('[data-takes-codes=false]');
  const showsCode = lettersAndDigits(field.value).includes(lettersAndDigits(code));
  return isTextField(field) && !refusesCodes && showsCode;
}

/** Tells whether the field is for text. Number fields, which open a numeric keyboard on phones, are not. */
const isTextField = ({ type, inputMode }: Field) =>
  /^(text|textarea|search|email|url)$/.test(type) && !/numeric|decimal|tel|none/.test(inputMode);

// Registered when the app starts, so that it runs before all other key listeners.
if (typeof document !== 'undefined') {
  addEventListener('keydown', handleKeyDown, { capture: true });
}

/**
 * Calls `onCode` with each code that a barcode reader types, wherever the focus is. If several components use this
 * hook, the one that was shown last gets the code first. The next one gets the code only if `onCode` returns false.
 */
export function useScannedCode(
  onCode: CodeHandler['onCode'],
  onMayBegin: CodeHandler['onMayBegin'] = () => doNothing,
) {
  const callOnCode = useEffectEvent(onCode);
  const callOnMayBegin = useEffectEvent(onMayBegin);

  useEffect(() => {
    const handler: CodeHandler = {
      onCode: (code, canStay) => callOnCode(code, canStay),
      onMayBegin: () => callOnMayBegin(),
    };
    codeHandlers.unshift(handler);
    return () => void codeHandlers.splice(codeHandlers.indexOf(handler), 1);
  }, []);
}
