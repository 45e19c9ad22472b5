export type ToastKind = 'plain' | 'success' | 'error' | 'warning' | 'info';

interface ToastOptions {
  description?: string | undefined;
  /** In milliseconds; `Infinity` stays until it is acted on. */
  duration?: number | undefined;
  action?: { label: string; onClick: () => void } | undefined;
  cancel?: { label: string; onClick: () => void } | undefined;
  /** Called when the toast goes, whoever closes it. */
  onClose?: (() => void) | undefined;
  /** Takes the place of the toast shown under the same id. */
  id?: string | undefined;
}

export interface ToastRequest extends ToastOptions {
  id: string;
  kind: ToastKind;
  title: string;
}

/** Where toasts are drawn. It is loaded when the first one is raised. */
interface ToastOutlet {
  show: (toast: ToastRequest) => void;
  dismiss: (id: string) => void;
}

let outlet: ToastOutlet | null = null;
let waiting: ToastRequest[] = [];
const listeners = new Set<() => void>();
let count = 0;

export const usualToastMs = 4_000;

/** What was told lately. */
let told: { request: ToastRequest; at: number }[] = [];
/** A toast and a sheet that one press brings belong together. */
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

/** Says what happened, from anywhere in the app. Returns the toast's id. */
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

/** Nobody has read it to its end yet. */
const isLeft = ({ request, at }: (typeof told)[number]) =>
  at + (request.duration ?? usualToastMs) > Date.now();

/** Whoever has gone on to a sheet has read what went well before: on a phone it would cover what is there to choose. */
export function dismissOldSuccessToasts() {
  for (const { request, at } of told) {
    const isAnswered = request.kind === 'success' && !request.action;
    if (isAnswered && at < Date.now() - samePressMs) toast.dismiss(request.id);
  }
}

type Words = Omit<ToastRequest, 'id' | 'action' | 'cancel' | 'onClose'>;

/** What a page that is loaded anew has to say again. What could be pressed belongs to this one. */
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
