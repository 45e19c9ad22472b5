import { useEffect, useEffectEvent } from 'react';
import { type Field, saveFieldState, writeInto } from '../fields/saveFieldState.ts';
import { toast } from '../overlays/toast.ts';
import { isTextEntry } from './textEntry.ts';

/*
 * A barcode reader types like a keyboard, wherever the focus is, and ends its code with Enter or Tab. It is told from
 * fingers by its pace. The code is taken out of the field that it landed in, and offered to whoever takes codes. If
 * nobody wants it, it stays in a field for text, takes the place of what a search held, and is gone from a number.
 */

/** Keys closer together than this come from a reader. */
const readerPauseMs = 50;
/** After this many of them, one may surely be late: readers without a cable pause, and so do busy computers. */
const surelyReaders = 3;
const longestPauseMs = 200;
/** Fewer keys in a row may be a person's, however fast. */
const shortestCode = 4;
/** Fingers that roll over a short word may be as fast as a reader, but not over a number, nor over this many signs. */
const longCode = 8;
/** So a word, and a number with a pause in it, are a reader's if their keys came faster than this on the whole. */
const wordPaceMs = 25;
const numberPaceMs = 40;
/** When no other key has followed within this time, the last one was a finger's. */
const fingerProofMs = 80;

interface CodeTaker {
  /** Answers whether it took the code. `canStay` says that the focused field has room for it as a text. */
  take: (code: string, canStay: boolean) => boolean;
  /** Called before what may be a code. Returns how to undo what its keys do, beyond the text of fields. */
  remember: () => () => void;
}

const nothing = () => {};

/** The newest first. */
const takers: CodeTaker[] = [];

/** Signs that came at a reader's pace. */
let run: Run | undefined;
let lastKeyAt = Number.NEGATIVE_INFINITY;

interface Run {
  text: string;
  startedAt: number;
  /** What came shortly before, the last first: the first signs of the same code, or a finger's. */
  heads: Run[];
  hasPause: boolean;
  /** The fields that it ran into, each with its way back. */
  fields: Map<Field, () => void>;
  others: (() => void)[];
  /** It was a code: the next sign begins anew. */
  isOver: boolean;
}

const newRun = (startedAt: number, heads: Run[] = []): Run => ({
  text: '',
  startedAt,
  heads,
  hasPause: false,
  fields: new Map(),
  others: takers.map(({ remember }) => remember()),
  isOver: false,
});

/** No more than two: the third sign in a row makes sure. */
const headsWith = (last: Run) => [{ ...last, heads: [] }, ...last.heads.slice(0, 1)];

function hear(event: KeyboardEvent) {
  const { key, timeStamp } = event;
  // Browsers that fill a form in send key events without a key, and readers a Shift before each capital.
  if (!key || key === 'Shift') return;
  const pauseMs = timeStamp - lastKeyAt;
  lastKeyAt = timeStamp;

  // Password managers type as fast as a reader.
  const isSecret = document.activeElement?.matches(
    '[type=password],[autocomplete$=password],[autocomplete=one-time-code]',
  );
  // AltGr is both Ctrl and Alt.
  const isShortcut = event.ctrlKey !== event.altKey || event.metaKey;
  // No code begins with a blank: outside of text it is a press, and an Enter may follow it at once.
  const isPress = key === ' ' && (!run || run.isOver) && !focusedField();
  const isSign = key.length === 1 && !isPress;
  const isEnd = key === 'Enter' || key === 'Tab';
  const isReaders = (isSign || isEnd) && !isSecret && !isShortcut && !event.repeat;

  if (!isReaders || pauseMs >= longestPauseMs) run = undefined;
  else if (run && pauseMs >= readerPauseMs) {
    if (run.text.length >= surelyReaders) run.hasPause = true;
    else run = isSign ? newRun(timeStamp, headsWith(run)) : undefined;
  }
  settle(!isReaders || (isSign ? hearSign(event) : hearEnd(event)));
}

let waiting = nothing;
let proof: ReturnType<typeof setTimeout> | undefined;

/** Does what a key asks for outside of fields, once it is known not to begin a code. */
export function unlessScanned(act: () => void) {
  waiting = act;
  proof = setTimeout(settle, fingerProofMs, true);
}

/** Before the next key does anything: it may be for what the last one opens. */
function settle(isFingers: boolean) {
  clearTimeout(proof);
  const act = waiting;
  waiting = nothing;
  if (isFingers) act();
}

/** Answers whether it may be a finger's. */
function hearSign(event: KeyboardEvent): boolean {
  const field = focusedField();
  if (!run || run.isOver) run = newRun(event.timeStamp);
  const isFirst = run.text === '';
  // Shortcuts leave alone what is prevented.
  if (!isFirst && !field) event.preventDefault();
  if (field && !run.fields.has(field)) run.fields.set(field, saveFieldState(field));
  run.text += event.key;
  return isFirst;
}

/** Answers whether what came before it may be a finger's. */
function hearEnd(event: KeyboardEvent): boolean {
  const ended = run;
  run = undefined;
  if (!ended) return true;
  if (ended.isOver) {
    // Some readers send two.
    stop(event);
  } else if (takeCode(ended, event)) {
    ended.isOver = true;
  } else {
    // Nobody types at a button: there a single sign tells a reader.
    if (event.key === 'Enter' && !ended.hasPause && !focusedField()) event.preventDefault();
    return true;
  }
  run = ended;
  return false;
}

/** Answers whether there was a code. */
function takeCode(ended: Run, event: KeyboardEvent): boolean {
  /** The longest first. */
  let readings: [Run, ...Run[]] = [ended];
  for (const head of ended.heads) readings = [withHead(head, readings[0]), ...readings];
  const longest = readings.find((reading) => isCode(reading, event));
  if (!longest) return false;

  // The pause after a code's first sign looks like the one after a finger's: a check digit tells where the code begins.
  const code = readings.length === 1 ? ended : readings.find(({ text }) => hasCheckDigit(text));
  if (code) {
    handOver(code, event);
  } else {
    putBack(longest);
    stop(event);
    toast.warning('O código pode ter sido lido em parte. Confira o campo e leia de novo.', {
      id: 'code-in-parts',
    });
  }
  return true;
}

const withHead = (head: Run, tail: Run): Run => ({
  ...tail,
  text: head.text + tail.text,
  startedAt: head.startedAt,
  hasPause: true,
  fields: new Map([...tail.fields, ...head.fields]),
  others: [...tail.others, ...head.others],
});

/**
 * As on goods: the digits count once and three times in turn, and make a round number. A zero ahead changes nothing,
 * so one ahead of 13 digits is the last of an amount.
 */
function hasCheckDigit(code: string): boolean {
  if (!/^(\d{8}|\d{12,13}|[1-9]\d{13})$/.test(code)) return false;
  const sum = [...code]
    .reverse()
    .reduce((total, digit, index) => total + Number(digit) * (index % 2 === 0 ? 1 : 3), 0);
  return sum % 10 === 0;
}

function isCode(
  { text, startedAt, heads, hasPause }: Run,
  { key, timeStamp }: KeyboardEvent,
): boolean {
  // With Tab, people go through columns, and password managers from the name to the password.
  if (text.length < (key === 'Tab' ? longCode : shortestCode)) return false;
  const field = focusedField();
  // Outside of fields only shortcuts are typed, and they may come shortly before.
  if (!field && heads.length === 0) return true;
  const isNumber = !field || !isForText(field);
  if (!hasPause && (isNumber || (text.length >= longCode && /\d/.test(text)))) return true;
  return (timeStamp - startedAt) / text.length < (isNumber ? numberPaceMs : wordPaceMs);
}

function putBack({ fields, others }: Run) {
  for (const undo of [...fields.values(), ...others]) undo();
}

function handOver(run: Run, event: KeyboardEvent) {
  const { text: code } = run;
  const field = focusedField();
  if (field?.matches('[data-takes-codes=true]')) return enterCode(field, code, event);

  const typed = field && hasRoomFor(field, code) ? field.value : undefined;
  putBack(run);
  const isTaken = [...takers].some(({ take }) => take(code, typed !== undefined));
  if (isTaken || !field || typed === undefined) return stop(event);
  if (field.type === 'search') return enterCode(field, code, event);

  writeInto(field, typed);
  // It sends and adds nothing. With Tab, a password manager goes on.
  if (event.key === 'Enter') stop(event);
}

/** In place of the field's text, and with an Enter, also from a reader that ends with Tab: it may lead on. */
function enterCode(field: Field, code: string, event: KeyboardEvent) {
  writeInto(field, code);
  if (event.key === 'Enter') return event.preventDefault();
  stop(event);
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
}

function stop(event: KeyboardEvent) {
  event.preventDefault();
  event.stopImmediatePropagation();
}

function focusedField(): Field | undefined {
  const { activeElement: focused } = document;
  const isField =
    focused instanceof HTMLInputElement ||
    focused instanceof HTMLTextAreaElement ||
    focused instanceof HTMLSelectElement;
  return isField && isTextEntry(focused) ? focused : undefined;
}

/** Others may have taken a part of the code, or made something else of it. */
function hasRoomFor(field: Field, code: string): boolean {
  const plain = (text: string) => text.replace(/[^\p{L}\d]/gu, '').toLowerCase();
  const isRefused = field.matches('[data-takes-codes=false]');
  return isForText(field) && !isRefused && plain(field.value).includes(plain(code));
}

/** Fields for numbers show a number pad. */
const isForText = ({ type, inputMode }: Field) =>
  /^(text|textarea|search|email|url)$/.test(type) && !/numeric|decimal|tel|none/.test(inputMode);

// From the start, so that it comes before whatever else hears keys, and knows a code whole that opens something.
if (typeof document !== 'undefined') addEventListener('keydown', hear, { capture: true });

/** Gets what a barcode reader reads, wherever the focus is. Who came last is asked first. */
export function useScannedCode(
  onCode: CodeTaker['take'],
  onMayBegin: CodeTaker['remember'] = () => nothing,
) {
  const take = useEffectEvent(onCode);
  const remember = useEffectEvent(onMayBegin);

  useEffect(() => {
    const taker: CodeTaker = {
      take: (code, canStay) => take(code, canStay),
      remember: () => remember(),
    };
    takers.unshift(taker);
    return () => void takers.splice(takers.indexOf(taker), 1);
  }, []);
}
