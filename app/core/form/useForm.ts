import type { FieldMessages } from '@torvi/contracts';
import { toast, useStillOpen } from '@torvi/ui';
import { type ChangeEvent, useRef, useState } from 'react';
import { ApiError, errorMessage, takeErrorMessage } from '../api/errors.ts';
import { deepEqual } from '../browser/deepEqual.ts';
import { painted } from '../browser/painted.ts';
import { changesSince } from './changesOf.ts';
import { mergeThreeWay } from './mergeThreeWay.ts';

/** Current values of a form, and the saved ones. Fields that differ have unsaved changes. */
export interface FormDraft<Values> {
  values: Values;
  saved: Values;
}

export interface FormOptions<Values> {
  /**
   * Returns the saved values, for a form that starts with unsaved changes. Absent: the initial values count as saved.
   */
  saved?: () => Values;
  /** Fields whose errors are shown before the user has visited them. */
  asked?: readonly (keyof Values & string)[];
}

export type Form<Values extends object> = ReturnType<typeof useForm<Values>>;

/** Names of the form's text fields. */
export type TextName<Values> = {
  [Name in keyof Values & string]: Values[Name] extends string ? Name : never;
}[keyof Values & string];

/**
 * Manages a form's values, saved values and visible errors. `check` returns a message for each invalid field, by the
 * field's path; `faultsIn` creates such messages from a schema. A form that sends only its changes should check only
 * `changesOf(values, saved)`. Otherwise, a saved value that breaks a newer rule would keep the user from saving other
 * fields.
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
  /** Latest draft. Newer than `draft` when several changes come before the next render. */
  const latest = useRef(draft);
  const isStillOpen = useStillOpen();

  // `errors` stays the same object until an error changes, so that a large form doesn't render again.
  const found = { ...toldFaults(check(draft.values, draft.saved), history), ...history.refused };
  const [errors, setErrors] = useState(found);
  if (!deepEqual(found, errors)) setErrors(found);

  /** Returns the latest draft, for code that runs after the render. */
  const get = () => latest.current;

  function replace(next: FormDraft<Values>) {
    latest.current = next;
    setDraft(next);
  }

  function set(changes: Partial<Values>) {
    const { values, saved } = latest.current;
    replace({ values: { ...values, ...changes }, saved });
    setHistory((before) => ({
      ...before,
      inputs: before.inputs + 1,
      refused: withoutFields(before.refused, changes),
    }));
  }

  /**
   * Returns the props of a control that reports its value: `<MoneyInput {...control} {...form.value('priceCents')} />`.
   */
  const value = <Name extends keyof Values & string>(name: Name) => ({
    value: draft.values[name],
    onChange: (changed: Values[Name]) => setOne(name, changed),
  });

  /** Returns the props of a text field: `<Input {...control} {...form.text('name')} />`. */
  const text = <Name extends TextName<Values>>(name: Name) => ({
    value: draft.values[name],
    onChange: ({ target }: ChangeEvent<TextControl>) => setOne(name, target.value as Values[Name]),
  });

  function setOne<Name extends keyof Values>(name: Name, changed: Values[Name]) {
    const changes: Partial<Values> = {};
    changes[name] = changed;
    set(changes);
  }

  /** Notes that the user has left a field. Its errors are shown from now on. */
  function leave(name: keyof Values & string) {
    setHistory((before) => ({ ...before, left: new Set(before.left).add(name) }));
  }

  /** Shows the errors of all fields from now on. Returns whether the form is valid. */
  function checkAll(): boolean {
    setHistory((before) => ({ ...before, wasSubmitted: true, refused: {} }));
    const { values, saved } = latest.current;
    return Object.keys(check(values, saved)).length === 0;
  }

  /** Returns a handler for the form's `onSubmit`, which calls `send` with the values if the form is valid. */
  const submit = (send: (values: Values) => unknown) => () => {
    if (checkAll()) send(latest.current.values);
  };

  /**
   * Shows the server's error messages at their fields. Call it in the `onError` of a write. If the failure concerns no
   * field of the form, its message appears at the field `otherwise`, where '' means the form as a whole. Without
   * `otherwise`, the message appears as a toast. Returns the paths that have a message now.
   */
  function refuse(failure: unknown, otherwise?: (keyof Values & string) | ''): string[] {
    const objections = failure instanceof ApiError ? failure.fields : {};
    if (Object.keys(objections).some(isOfForm)) return tellFaults(objections, failure);
    if (otherwise === undefined) return [];
    return tellFaults({ [otherwise]: errorMessage(failure) }, failure);
  }

  /**
   * Shows each message at its field until the field changes. A message that no field shows appears as a toast.
   * `failure`: error that the messages come from, which then gets no other toast. Returns the paths that have a message
   * now.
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
    path === '' || Object.hasOwn(latest.current.values, topLevelField(path));

  /** Replaces the form's values with those of a newly loaded record, except in fields that the user has changed. */
  function follow(fresh: Values) {
    const { values, saved } = latest.current;
    if (!deepEqual(fresh, saved))
      replace({ values: mergeThreeWay(values, saved, fresh), saved: fresh });
  }

  /**
   * Returns only the user's changes, in the format of a request. Unchanged fields are left out, because somebody else
   * may have changed them meanwhile. A changed list is sent whole: pass the latest record as `stored` to keep what
   * others have changed in the list.
   */
  function changes<Request extends object>(
    requestOf: (values: Values) => Request,
    stored = latest.current.saved,
  ): Partial<Request> {
    const { values, saved } = latest.current;
    return changesSince(requestOf(values), requestOf(saved), requestOf(stored));
  }

  /** Resets the form to newly saved values, without errors. */
  function restart(saved: Values) {
    replace({ values: saved, saved });
    setHistory(untouched);
  }

  return {
    ...draft,
    errors,
    /** Number of changes that the user has made. */
    inputs: history.inputs,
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

/** What the user has done with the form. Decides which errors are shown. */
interface FieldHistory {
  /** Number of changes. */
  inputs: number;
  /** Fields that the user has left. */
  left: ReadonlySet<string>;
  /** Whether the user has tried to save. All errors are shown from then on. */
  wasSubmitted: boolean;
  /** Error messages from the server. Each stays until its field changes. */
  refused: FieldMessages;
}

const untouched: FieldHistory = { inputs: 0, left: new Set(), wasSubmitted: false, refused: {} };

/**
 * Returns the errors to show. Until the user tries to save, these are only the errors of fields that the user has left.
 */
function toldFaults(faults: FieldMessages, { wasSubmitted, left }: FieldHistory): FieldMessages {
  if (wasSubmitted) return faults;
  return Object.fromEntries(
    Object.entries(faults).filter(([path]) => left.has(topLevelField(path))),
  );
}

function withoutFields(messages: FieldMessages, fields: object): FieldMessages {
  return Object.fromEntries(
    Object.entries(messages).filter(([path]) => !Object.hasOwn(fields, topLevelField(path))),
  );
}

/** Shows messages as toasts if no field on the page shows them. Visible messages have the role `alert`. */
async function tellUnseen(messages: readonly string[]) {
  await painted();
  const alerts = [...document.querySelectorAll<HTMLElement>('[role=alert]')];
  // biome-ignore lint/performance/useDomNodeTextContent: what lies in a closed part of the page is not seen
  const drawn = alerts.map((alert) => alert.innerText);
  for (const message of messages) {
    const at = drawn.findIndex((text) => text.includes(message));
    if (at < 0) toast.error(message);
    // Removes the alert from the search. If two fields have the same message, each needs an alert of its own.
    else drawn.splice(at, 1);
  }
}

/** Returns the name of the field that a path begins with: "options.1.name" → "options". */
export const topLevelField = (path: string) => path.split('.', 1)[0] ?? path;
