import type { InventoryCountItem, InventoryCountSummary } from '@torvi/contracts';
import { codeKey, roundQty } from '@torvi/contracts';
import { toast, vibrate } from '@torvi/ui';
import { createStore } from 'zustand';
import { ApiError, errorMessage, isConflict, isRefusal } from '#core/api/errors.ts';
import { painted } from '#core/browser/painted.ts';
import { playScanBeep } from '#features/products/shared/playScanBeep.ts';
import { type CountLine, countSender } from '../api/count.ts';
import { applyLocalCounts } from './applyLocalCounts.ts';

/** Typed quantities wait this long for the next one, to be sent together. */
const typingPauseMs = 700;

/** What this screen knows of a line beyond the list that was loaded. */
interface LocalLine {
  answer?: InventoryCountItem | undefined;
  answeredAt: number;
  /** What was counted here and is not confirmed yet. */
  counted?: number | null | undefined;
  /** How many counts of the line are on their way. */
  unanswered: number;
}

export interface LastScan {
  item: InventoryCountItem;
  code: string;
  qty: number;
  /** Tells one scan from the next, also of the same line. */
  seq: number;
}

interface CountingState {
  lines: Readonly<Record<string, LocalLine>>;
  lastScan: LastScan | null;
  /** A code that was read and not yet answered. */
  reading: string | null;
  /** No code, and no line carries it. */
  notFound: string | null;
}

interface CountingOptions {
  /** The lines that are loaded: what was read of them shows before the server has answered. */
  lines: () => readonly CountLine[];
  onSummary: (summary: InventoryCountSummary) => void;
  /** Nobody knows whether the server has counted something. */
  onUnsure: () => void;
  /** Somebody else may have ended the count. */
  onConflict: () => void;
}

export type Counting = ReturnType<typeof createCounting>;

/** Counted by hand and not sent yet: what somebody typed, or the pieces that came to those counted before. */
type Waiting = { typed: number | null } | { pieces: number };

const nothing: LocalLine = { answeredAt: Number.NEGATIVE_INFINITY, unanswered: 0 };

/**
 * What is counted on one screen, by typing and by reading codes. It shows at once and reaches the server one
 * after the other, in the order in which it was counted.
 */
export function createCounting(
  id: string,
  { lines, onSummary, onUnsure, onConflict }: CountingOptions,
) {
  const send = countSender(id);
  const store = createStore<CountingState>(() => ({
    lines: {},
    lastScan: null,
    reading: null,
    notFound: null,
  }));
  const queue = new Map<string, Waiting>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let lastTurn: Promise<unknown> = Promise.resolve();
  let running = 0;
  let failures = 0;
  let lastAnswerAt = Number.NEGATIVE_INFINITY;
  let reads = 0;
  let sendings = 0;

  const local = (lineId: string) => store.getState().lines[lineId] ?? nothing;
  const change = (lineId: string, changes: Partial<LocalLine>) =>
    store.setState(({ lines }) => ({
      lines: { ...lines, [lineId]: { ...nothing, ...lines[lineId], ...changes } },
    }));

  const expect = (lineId: string, counted: number | null) =>
    change(lineId, { counted, unanswered: local(lineId).unanswered + 1 });

  function settle(lineId: string) {
    const unanswered = local(lineId).unanswered - 1;
    change(lineId, unanswered > 0 ? { unanswered } : { unanswered: 0, counted: undefined });
  }

  function take(items: readonly InventoryCountItem[], summary: InventoryCountSummary) {
    lastAnswerAt = performance.now();
    for (const item of items) change(item.id, { answer: item, answeredAt: lastAnswerAt });
    onSummary(summary);
  }

  /** A line without what waits here. */
  const confirmed = (line: CountLine) => shownLine(line, { ...local(line.id), counted: undefined });

  /** All lines that others and we have counted, as they were read. What was confirmed here since then is newer. */
  function follow(read: readonly CountLine[], askedAt: number) {
    const counted = new Set(read.map(({ id }) => id));
    const takenBack = lines()
      .filter((line) => !counted.has(line.id) && line.askedAt < askedAt)
      .map(confirmed)
      .filter(({ countedQty }) => countedQty !== null)
      .map((line) => ({ ...applyLocalCounts(line, null), askedAt }));
    const newer = [...read, ...takenBack].filter(
      (line) => line.askedAt > local(line.id).answeredAt,
    );
    const followed = newer.map((line) => [
      line.id,
      { ...local(line.id), answer: line, answeredAt: line.askedAt },
    ]);
    store.setState(({ lines }) => ({ lines: { ...lines, ...Object.fromEntries(followed) } }));
    lastAnswerAt = performance.now();
  }

  function inTurn<T>(task: () => Promise<T>): Promise<T> {
    running += 1;
    const turn = lastTurn.then(task).finally(() => {
      running -= 1;
    });
    lastTurn = turn;
    return turn;
  }

  /** Sends everything counted by hand so far. Answers whether all that was on its way has been counted. */
  async function flush(): Promise<boolean> {
    clearTimeout(timer);
    const failuresBefore = failures;
    if (queue.size > 0) {
      sendings += 1;
      const waiting = [...queue];
      queue.clear();
      const typed = waiting.flatMap(([itemId, each]) =>
        'typed' in each ? [{ itemId, countedQty: each.typed }] : [],
      );
      if (typed.length > 0) void inTurn(() => save(typed));
      for (const [itemId, each] of waiting) {
        if ('pieces' in each) void inTurn(() => add(itemId, each.pieces));
      }
    }
    await lastTurn;
    return failures === failuresBefore;
  }

  async function save(typed: { itemId: string; countedQty: number | null }[]) {
    try {
      const { items, summary } = await send.counts(typed);
      take(items, summary);
    } catch (failure) {
      if (typed.length > 1 && isAboutContent(failure)) {
        // One impossible quantity must not take the others with it.
        for (const each of typed) await save([each]);
        return;
      }
      tellUnsaved(failure);
    }
    for (const { itemId } of typed) settle(itemId);
  }

  async function add(itemId: string, qty: number) {
    try {
      // Pressed once too often and taken back: nothing has changed.
      if (qty !== 0) {
        const { item, summary } = await send.scan({ itemId, qty });
        take([item], summary);
      }
    } catch (failure) {
      tellUnsaved(failure);
    }
    settle(itemId);
  }

  function tellUnsaved(failure: unknown) {
    failures += 1;
    // Where the count has ended, there is nothing left to type in.
    const advice = isConflict(failure) ? '' : ' Confira e digite de novo.';
    toast.error(errorMessage(failure), { description: `A quantidade não foi salva.${advice}` });
    if (!isRefusal(failure)) onUnsure();
    if (isConflict(failure)) onConflict();
  }

  function wait(lineId: string, counted: number | null, waiting: Waiting) {
    if (queue.has(lineId)) change(lineId, { counted });
    else expect(lineId, counted);
    queue.set(lineId, waiting);
    clearTimeout(timer);
    timer = setTimeout(flush, typingPauseMs);
  }

  const type = (lineId: string, counted: number | null) =>
    wait(lineId, counted, { typed: counted });

  /**
   * One piece more or less than was counted before. It is no new count: that would be compared with the stock of
   * now, from which pieces counted earlier may have been sold. Where nothing was counted it begins one, which takes
   * the place of what a colleague may be counting there.
   */
  function step(line: InventoryCountItem, qty: number) {
    const counted = withPieces(line.countedQty, qty);
    const before = queue.get(line.id);
    if (line.countedQty === null || (before && 'typed' in before)) return type(line.id, counted);
    wait(line.id, counted, { pieces: (before?.pieces ?? 0) + qty });
  }

  /**
   * For keys that turn out to be a reader's: returns the way back to the quantity as it is now, which has been typed
   * anew. Where a part of the code was sent as a quantity, on a slow PC, that goes after it.
   */
  function remember(lineId: string): () => void {
    const { counted } = local(lineId);
    const queued = queue.get(lineId);
    const sendingsBefore = sendings;
    return () => {
      if (sendings > sendingsBefore || !queue.has(lineId)) return;
      change(lineId, { counted });
      if (queued !== undefined) {
        queue.set(lineId, queued);
        return;
      }
      queue.delete(lineId);
      settle(lineId);
    };
  }

  const shown = (line: CountLine | InventoryCountItem) => shownLine(line, local(line.id));

  function showScan(item: InventoryCountItem, code: string, qty: number) {
    const lastScan = { item, code, qty, seq: ++reads };
    store.setState({ lastScan, notFound: null });
    vibrate(25);
    // The eye comes first: the first tone of a page takes a moment.
    void painted().then(() => playScanBeep(true));
    return lastScan.seq;
  }

  /** Counts pieces of what carries the code; takes them off again below 0. Answers whether that worked. */
  function scan(code: string, qty: number): Promise<boolean> {
    void flush();
    const before = store.getState().lastScan;
    const known = lineWithCode(lines(), code);
    let seq: number | undefined;
    if (known) {
      expect(known.id, withScan(shown(known).countedQty, qty));
      seq = showScan(known, code, qty);
    } else {
      store.setState({ reading: code });
    }

    return inTurn(async () => {
      try {
        const { item, summary } = await send.scan({ barcode: code, qty });
        take([item], summary);
        if (item.id !== known?.id) showScan(item, code, qty);
        return true;
      } catch (failure) {
        failures += 1;
        playScanBeep(false);
        vibrate(160);
        if (seq !== undefined && store.getState().lastScan?.seq === seq) {
          store.setState({ lastScan: before });
        }
        if (!isRefusal(failure)) {
          onUnsure();
          toast.error(errorMessage(failure), {
            description: `A leitura de ${code} não foi confirmada. Leia de novo.`,
          });
        } else if (failure instanceof ApiError && failure.status === 404 && !looksLikeCode(code)) {
          store.setState({ notFound: code });
        } else {
          toast.error(errorMessage(failure));
          if (isConflict(failure)) onConflict();
        }
        return false;
      } finally {
        if (known) settle(known.id);
        if (store.getState().reading === code) store.setState({ reading: null });
      }
    });
  }

  return {
    store,
    follow,
    type,
    step,
    remember,
    scan,
    flush,
    undoLastScan() {
      const { lastScan } = store.getState();
      if (!lastScan) return;
      store.setState({ lastScan: null });
      void scan(lastScan.code, -lastScan.qty);
    },
    clearNotFound: () => store.setState({ notFound: null }),
    isBusy: () => queue.size > 0 || running > 0,
    confirmed,
    lastAnswerAt: () => lastAnswerAt,
  };
}

/** A line with what is known of it here. */
export function shownLine<Line extends InventoryCountItem & { askedAt?: number }>(
  line: Line,
  here: LocalLine | undefined,
): InventoryCountItem {
  if (!here) return line;
  const isNewer = here.answer && here.answeredAt > (line.askedAt ?? Number.NEGATIVE_INFINITY);
  return applyLocalCounts(isNewer && here.answer ? here.answer : line, here.counted);
}

const withPieces = (counted: number | null, qty: number) =>
  roundQty(Math.max(0, (counted ?? 0) + qty));

/** Taking off all that was read leaves a line uncounted: nobody said that there are none. */
function withScan(counted: number | null, qty: number): number | null {
  const sum = withPieces(counted, qty);
  return qty < 0 && sum === 0 ? null : sum;
}

/** Nothing when several lines carry the code: the server then says which. */
function lineWithCode(lines: readonly CountLine[], code: string): CountLine | undefined {
  const wanted = codeKey(code);
  const [line, other] = lines.filter(
    ({ barcode, sku }) => codeKey(barcode) === wanted || codeKey(sku) === wanted,
  );
  return other ? undefined : line;
}

/** Letters alone are a name that somebody looked for. */
export const looksLikeCode = (text: string) => /^[a-z\d-]{6,}$/i.test(text) && /\d/.test(text);

/** The server refused a line, not the whole count. */
const isAboutContent = (failure: unknown) =>
  failure instanceof ApiError && [400, 404, 422].includes(failure.status);
