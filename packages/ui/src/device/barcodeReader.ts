/*
 * A barcode reader types like a keyboard, wherever the focus is, and ends its code with Enter. It is told
 * from fingers by its pace. The functions here speak of the key that is being handled.
 */

/** Keys closer together than this come from a reader. */
const readerPauseMs = 50;
/** Fewer keys in a row may be a person's, however fast. */
const shortestCode = 4;
/** When no other key has followed within this time, the last one was a finger's. */
export const fingerProofMs = 80;

let lastKeyAt = Number.NEGATIVE_INFINITY;
let isFast = false;
let typed = '';
/** In a row: a reader may end its code with two. */
let enters = 0;

function note(event: KeyboardEvent) {
  const { key, timeStamp } = event;
  // A reader holds no other key down.
  const isEnter = key === 'Enter' && !event.ctrlKey && !event.metaKey;
  isFast = timeStamp - lastKeyAt < readerPauseMs;
  lastKeyAt = timeStamp;
  if (!isFast || key === 'Tab') typed = '';
  // Browsers that fill a form in send key events without a key.
  if (key?.length === 1) typed = enters > 0 ? key : typed + key;
  enters = isEnter ? enters + 1 : 0;
  // A code presses no button that happens to have the focus.
  if (isReaderEnter() && event.target instanceof HTMLButtonElement) event.preventDefault();
}

// From the start, so that it comes before whatever asks, and knows a code whole that opens something.
if (typeof document !== 'undefined') addEventListener('keydown', note, { capture: true });

/** Whether the key came too soon behind another one for a finger. */
export const isReaderKey = () => isFast;

/** Whether the key is an Enter that ends a code. */
export const isReaderEnter = () => isFast && enters > 0 && typed.length >= shortestCode;

/** The code that this key ends, told once. */
export const scannedCode = () => (isReaderEnter() && enters === 1 ? typed : undefined);

interface KeyPress {
  key: string;
  preventDefault: () => void;
}

/** `onKeyDown` of a form: the Enter of a scanned code doesn't send it. */
export function ignoreScannedEnter(event: KeyPress) {
  if (isReaderEnter()) event.preventDefault();
}

/** `onKeyDown` of a button that waits with the focus: nobody types there, so one key is enough. */
export function ignoreReader(event: KeyPress) {
  if (event.key === 'Enter' && isReaderKey()) event.preventDefault();
}
