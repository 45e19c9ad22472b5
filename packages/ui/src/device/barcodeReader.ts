import { useEffect, useEffectEvent } from 'react';
import { type Field, wayBack, writeInto } from '../fields/wayBack.ts';
import { isTextEntry } from './textEntry.ts';

/*
 * A barcode reader types like a keyboard, wherever the focus is, and ends its code with Enter or Tab. It is told from
 * fingers by its pace. The code is taken out of the field that it landed in, and offered to whoever takes codes. If
 * nobody wants it, it stays in a field for text, takes the place of what a search held, and is gone from a number.
 */

/** Keys closer together than this come from a reader. */
const readerPauseMs = 50;
/** Fewer keys in a row may be a person's, however fast. */
const shortestCode = 4;
/** Fewer than these in a field may be a roll of quick fingers, so they have to come faster still. */
const longCode = 8;
const rollPauseMs = 25;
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
let run: ReturnType<typeof newRun>;
let lastKeyAt = Number.NEGATIVE_INFINITY;

function newRun(startedAt: number) {
  const field = focusedField();
  return {
    text: '',
    startedAt,
    /** The fields that it ran into, each with its way back. */
    fields: new Map(field && [[field, wayBack(field)]]),
    others: takers.map(({ remember }) => remember()),
    /** Enter or Tab came: the next sign begins anew. */
    isOver: false,
    wasCode: false,
  };
}

function hear(event: KeyboardEvent) {
  const { key, timeStamp } = event;
  // Browsers that fill a form in send key events without a key, and readers a Shift before each capital.
  if (!key || key === 'Shift') return;
  const isFast = timeStamp - lastKeyAt < readerPauseMs;
  lastKeyAt = timeStamp;

  // Password managers type as fast as a reader.
  const isSecret = document.activeElement?.matches('[type=password],[autocomplete=one-time-code]');
  // AltGr is both Ctrl and Alt.
  const hasModifier = event.ctrlKey !== event.altKey || event.metaKey;
  const isReaders = !isSecret && !hasModifier && !event.repeat;
  if (isReaders && key.length === 1) hearSign(event, isFast);
  else if (isReaders && (key === 'Enter' || key === 'Tab')) hearEnd(event, isFast);
  else run = newRun(timeStamp);
  settle(!event.defaultPrevented);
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

function hearSign(event: KeyboardEvent, isFast: boolean) {
  const field = focusedField();
  if (!isFast || run.isOver || run.text === '') run = newRun(event.timeStamp);
  // Shortcuts leave alone what is prevented.
  else if (!field) event.preventDefault();
  if (field && !run.fields.has(field)) run.fields.set(field, wayBack(field));
  run.text += event.key;
}

function hearEnd(event: KeyboardEvent, isFast: boolean) {
  if (!isFast) {
    run = newRun(event.timeStamp);
  } else if (run.wasCode) {
    // Some readers send two.
    stop(event);
  } else if (endsCode(event)) {
    handOver(event);
    run.wasCode = true;
  } else if (event.key === 'Tab') {
    run.text = '';
  } else if (run.text !== '' && !focusedField()) {
    // Nobody types at a button: there a single sign tells a reader.
    event.preventDefault();
  }
  run.isOver = true;
}

/** With Tab, people go through columns, and password managers from the name to the password. */
function endsCode({ key, timeStamp }: KeyboardEvent): boolean {
  const { text, startedAt } = run;
  if (text.length >= longCode) return true;
  const isNoRoll = !focusedField() || timeStamp - startedAt < text.length * rollPauseMs;
  return key === 'Enter' && text.length >= shortestCode && isNoRoll;
}

function handOver(event: KeyboardEvent) {
  const { text: code, fields, others } = run;
  const field = focusedField();
  if (field?.matches('[data-takes-codes]')) return replaceText(field, code, event);

  const typed = field && hasRoomFor(field, code) ? field.value : undefined;
  for (const putBack of [...fields.values(), ...others]) putBack();
  const isTaken = [...takers].some(({ take }) => take(code, typed !== undefined));
  if (isTaken || !field || typed === undefined) return stop(event);
  if (field.type === 'search') return replaceText(field, code, event);

  writeInto(field, typed);
  // It sends and adds nothing. With Tab, a password manager goes on.
  if (event.key === 'Enter') stop(event);
}

/** The field hears an Enter, also from a reader that ends with Tab: it may go on to the next one. */
function replaceText(field: Field, code: string, event: KeyboardEvent) {
  writeInto(field, code);
  if (event.key === 'Enter') return event.preventDefault();
  stop(event);
  run = newRun(event.timeStamp);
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

/** Fields for numbers show a number pad. Others may have taken a part of the code, or made something else of it. */
function hasRoomFor(field: Field, code: string): boolean {
  if (!/^(text|textarea|search|email|url)$/.test(field.type)) return false;
  const plain = (text: string) => text.replace(/[^\p{L}\d]/gu, '').toLowerCase();
  const isForText = !/numeric|decimal|tel|none/.test(field.inputMode);
  return isForText && plain(field.value).includes(plain(code));
}

// From the start, so that it comes before whatever else hears keys, and knows a code whole that opens something.
if (typeof document !== 'undefined') {
  run = newRun(0);
  addEventListener('keydown', hear, { capture: true });
}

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
