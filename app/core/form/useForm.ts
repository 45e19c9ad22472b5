import type { FieldMessages } from '@torvi/contracts';
import { toast, useStillOpen } from '@torvi/ui';
import { type ChangeEvent, useRef, useState } from 'react';
import { ApiError, errorMessage, takeErrorMessage } from '../api/errors.ts';
import { deepEqual } from '../browser/deepEqual.ts';
import { painted } from '../browser/painted.ts';
import { changesSince } from './changesOf.ts';
import { mergeThreeWay } from './mergeThreeWay.ts';

/** What a form shows, beside what is saved. Fields that differ were touched by the user. */
export interface FormDraft<Values> {
  values: Values;
  saved: Values;
}

export interface FormOptions<Values> {
  /** Where the form starts with unsaved work: what is saved. */
  saved?: () => Values;
  /** Fields that tell their faults before the user has been there. */
  asked?: readonly (keyof Values & string)[];
}

export type Form<Values extends object> = ReturnType<typeof useForm<Values>>;

/** The fields that hold a text. */
export type TextName<Values> = {
  [Name in keyof Values & string]: Values[Name] extends string ? Name : never;
}[keyof Values & string];

/**
 * The state of a form: what is typed, what is saved, and which faults are told. `check` gives a message for
 * each field at fault, by its path; `faultsIn` of the contracts gets them from a schema. A form that sends only its
 * changes asks of nothing else, such as `changesOf(values, saved)`: what was kept before may break newer rules.
 */
export function useForm<Values extends object>(
  start: () => Values,
  check: (values: Values, saved: Values) => FieldMessages = () => ({}),
  { saved: startSaved, asked = [] }: FormOptions<Values> = {},
) {
  const [draft, setDraft] = useState<FormDraft<Values>>(() => {
    const values = start();
    return { values, saved: startSaved?.() ?? values };
  });
  const [history, setHistory] = useState<FieldHistory>(() => ({
    ...untouched,
    left: new Set(asked),
  }));
  /** Ahead of the screen, since several changes may come before it is drawn again. */
  const latest = useRef(draft);
  const isStillOpen = useStillOpen();

  // The same object for as long as it says the same: a large form is not drawn anew for nothing.
  const found = { ...toldFaults(check(draft.values, draft.saved), history), ...history.refused };
  const [errors, setErrors] = useState(found);
  if (!deepEqual(found, errors)) setErrors(found);

  /** The draft of this moment, for what runs after the form was drawn. */
  const get = () => latest.current;

  /** Puts another draft in place, as after a fresh reading from the server. */
  function replace(next: FormDraft<Values>) {
    latest.current = next;
    setDraft(next);
  }

  function set(changes: Partial<Values>) {
    const { values, saved } = latest.current;
    replace({ values: { ...values, ...changes }, saved });
    setHistory((before) => ({ ...before, refused: withoutFields(before.refused, changes) }));
  }

  /** For a control that hands on what it holds: `<MoneyInput {...control} {...form.value('priceCents')} />`. */
  const value = <Name extends keyof Values & string>(name: Name) => ({
    value: draft.values[name],
    onChange: (changed: Values[Name]) => setOne(name, changed),
  });

  /** For a text field: `<Input {...control} {...form.text('name')} />`. */
  const text = <Name extends TextName<Values>>(name: Name) => ({
    value: draft.values[name],
    onChange: ({ target }: ChangeEvent<TextControl>) => setOne(name, target.value as Values[Name]),
  });

  function setOne<Name extends keyof Values>(name: Name, changed: Values[Name]) {
    const changes: Partial<Values> = {};
    changes[name] = changed;
    set(changes);
  }

  /** The user has been in a field: from now on it tells its faults. */
  function leave(name: keyof Values & string) {
    setHistory((before) => ({ ...before, left: new Set(before.left).add(name) }));
  }

  /** From now on every field tells its faults. Returns whether there are none, and the form can be sent. */
  function checkAll(): boolean {
    setHistory((before) => ({ ...before, wasSubmitted: true, refused: {} }));
    const { values, saved } = latest.current;
    return Object.keys(check(values, saved)).length === 0;
  }

  /** For the form's `onSubmit`: hands on what is typed, unless a fault keeps it from being sent. */
  const submit = (send: (values: Values) => unknown) => () => {
    if (checkAll()) send(latest.current.values);
  };

  /**
   * For a write's `onError`: tells the server's objections. A failure that names no field of the form goes to
   * `otherwise`, a field or '' for the form as a whole, or else to the toast that every write has. Returns the
   * paths of the form that have a message now.
   */
  function refuse(failure: unknown, otherwise?: (keyof Values & string) | ''): string[] {
    const objections = failure instanceof ApiError ? failure.fields : {};
    if (Object.keys(objections).some(isOfForm)) return tellFaults(objections, failure);
    if (otherwise === undefined) return [];
    return tellFaults({ [otherwise]: errorMessage(failure) }, failure);
  }

  /**
   * Tells messages at their fields, for as long as these stay as they are. What no field shows, a toast tells.
   * `failure` is where the messages come from.
   */
  function tellFaults(messages: FieldMessages, failure?: unknown): string[] {
    const entries = Object.entries(messages);
    const refused = Object.fromEntries(entries.filter(([path]) => isOfForm(path)));
    setHistory((before) => ({ ...before, refused }));
    if (entries.length > 0 && isStillOpen()) {
      takeErrorMessage(failure);
      void tellUnseen(Object.values(messages));
    }
    return Object.keys(refused);
  }

  const isOfForm = (path: string) =>
    path === '' || Object.hasOwn(latest.current.values, fieldOf(path));

  /** The record was read again. What the user has not touched takes its new value. */
  function follow(fresh: Values) {
    const { values, saved } = latest.current;
    if (!deepEqual(fresh, saved))
      replace({ values: mergeThreeWay(values, saved, fresh), saved: fresh });
  }

  /**
   * For a save of what exists already: what the user has changed, as `requestOf` makes it, and nothing else, since
   * somebody may be at work on the rest. Lists are sent whole: `stored`, the record as it is at this moment, has
   * what others have done to them.
   */
  function changes<Request extends object>(
    requestOf: (values: Values) => Request,
    stored = latest.current.saved,
  ): Partial<Request> {
    const { values, saved } = latest.current;
    return changesSince(requestOf(values), requestOf(saved), requestOf(stored));
  }

  /** Starts afresh with what is saved now. */
  function restart(saved: Values) {
    replace({ values: saved, saved });
    setHistory(untouched);
  }

  return {
    ...draft,
    errors,
    get,
    set,
    value,
    text,
    leave,
    checkAll,
    submit,
    refuse,
    tellFaults,
    follow,
    changes,
    replace,
    restart,
    hasChanges: () => !deepEqual(latest.current.values, latest.current.saved),
  };
}

type TextControl = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

/** What has happened to the fields so far. */
interface FieldHistory {
  /** The fields that the user has been in. */
  left: ReadonlySet<string>;
  /** From the first try to save on, every field tells its faults. */
  wasSubmitted: boolean;
  /** What the server said, until the field is changed. */
  refused: FieldMessages;
}

const untouched: FieldHistory = { left: new Set(), wasSubmitted: false, refused: {} };

/** Nobody is told of faults in fields that they have not come to yet. */
function toldFaults(faults: FieldMessages, { wasSubmitted, left }: FieldHistory): FieldMessages {
  if (wasSubmitted) return faults;
  return Object.fromEntries(Object.entries(faults).filter(([path]) => left.has(fieldOf(path))));
}

function withoutFields(messages: FieldMessages, fields: object): FieldMessages {
  return Object.fromEntries(
    Object.entries(messages).filter(([path]) => !Object.hasOwn(fields, fieldOf(path))),
  );
}

/** A form may have no place for a message. Each that it draws is heard as an alert. */
async function tellUnseen(messages: readonly string[]) {
  await painted();
  const alerts = [...document.querySelectorAll<HTMLElement>('[role=alert]')];
  // biome-ignore lint/performance/useDomNodeTextContent: what lies in a closed part of the page is not seen
  const drawn = alerts.map((alert) => alert.innerText);
  for (const message of messages) {
    const at = drawn.findIndex((text) => text.includes(message));
    if (at < 0) toast.error(message);
    // Two fields may be refused with the same words.
    else drawn.splice(at, 1);
  }
}

/** "options.1.name" → "options". */
export const fieldOf = (path: string) => path.split('.', 1)[0] ?? path;
