export type ToastKind = 'plain' | 'success' | 'error' | 'warning' | 'info';

interface ToastOptions {
  description?: string | undefined;
  /** Time on screen in milliseconds. `Infinity`: until the user closes the toast or presses one of its buttons. */
  duration?: number | undefined;
  action?: { label: string; onClick: () => void } | undefined;
  cancel?: { label: string; onClick: () => void } | undefined;
  /** Called when the toast disappears, for whatever reason. */
  onClose?: (() => void) | undefined;
  /** ID of the toast. A toast with the same ID that is still on screen is replaced. */
  id?: string | undefined;
}

export interface ToastRequest extends ToastOptions {
  id: string;
  kind: ToastKind;
  title: string;
}

/** Part of the app that displays the toasts. Its code is loaded when the first toast is raised. */
interface ToastOutlet {
  show: (toast: ToastRequest) => void;
  dismiss: (id: string) => void;
}

let outlet: ToastOutlet | null = null;
let waiting: ToastRequest[] = [];
const listeners = new Set<() => void>();
let count = 0;

export const usualToastMs = 4_000;

/** Toasts that may still be on screen, with the time at which each was raised. */
let told: { request: ToastRequest; at: number }[] = [];
/** Time in milliseconds within which a toast and a sheet count as effects of the same press. */
const samePressMs = 500;

function raise(kind: ToastKind, title: string, options: ToastOptions = {}): string {
  const id = options.id ?? `toast-${++count}`;
  const request = { ...options, id, kind, title };
  told = [...told.filter(isLeft), { request, at: Date.now() }];
  if (outlet) outlet.show(request);
  else {
    waiting.push(request);
    for (const listener of listeners) listener();
  }
  return id;
}

/** Shows a message from anywhere in the app. Returns the toast's ID. */
export const toast = Object.assign(
  (title: string, options?: ToastOptions) => raise('plain', title, options),
  {
    success: (title: string, options?: ToastOptions) => raise('success', title, options),
    error: (title: string, options?: ToastOptions) => raise('error', title, options),
    warning: (title: string, options?: ToastOptions) => raise('warning', title, options),
    info: (title: string, options?: ToastOptions) => raise('info', title, options),
    dismiss(id: string) {
      waiting = waiting.filter((request) => request.id !== id);
      told = told.filter(({ request }) => request.id !== id);
      for (const listener of listeners) listener();
      outlet?.dismiss(id);
    },
  },
);

/** Tells whether the toast's time on screen isn't over yet. */
const isLeft = ({ request, at }: (typeof told)[number]) =>
  at + (request.duration ?? usualToastMs) > Date.now();

/**
 * Closes older success toasts without a button when a sheet opens, since they would cover the sheet on a phone. Toasts
 * from the press that opened the sheet stay.
 */
export function dismissOldSuccessToasts() {
  for (const { request, at } of told) {
    const isAnswered = request.kind === 'success' && !request.action;
    if (isAnswered && at < Date.now() - samePressMs) toast.dismiss(request.id);
  }
}

type Words = Omit<ToastRequest, 'id' | 'action' | 'cancel' | 'onClose'>;

/**
 * Returns the toasts whose time on screen isn't over, to show them again after the page was reloaded. Their buttons and
 * callbacks are left out, since they only work on the old page. Toasts without a time limit aren't returned.
 */
export const unreadToasts = (): Words[] =>
  told
    .filter((each) => isLeft(each) && each.request.duration !== Number.POSITIVE_INFINITY)
    .map(({ request: { id, action, cancel, onClose, ...words } }) => words);

export function showToastsAgain(words: Words[]) {
  for (const { kind, title, ...options } of words) raise(kind, title, options);
}

export function connectToastOutlet(next: ToastOutlet | null) {
  outlet = next;
  if (!next) return;
  const requests = waiting;
  waiting = [];
  for (const request of requests) next.show(request);
}

export function onToastWaiting(listener: () => void): () => void {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

export const lastToastWaiting = () => waiting.at(-1);
