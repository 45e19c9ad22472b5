import type { InventoryCountItem, InventoryCountSummary } from '@torvi/contracts';
import { codeKey, joined, maxCountLinesPerPage, roundQty } from '@torvi/contracts';
import { toast, vibrate } from '@torvi/ui';
import { createStore } from 'zustand';
import { ApiError, errorMessage, isConflict, isRefusal } from '#core/api/errors.ts';
import { isChangedMeanwhile } from '#core/api/seenValues.ts';
import { painted } from '#core/browser/painted.ts';
import { steadyNow } from '#core/browser/steadyNow.ts';
import { noteWrite, settleWrite } from '#core/query/unsureWrites.ts';
import { playScanBeep } from '#features/products/shared/playScanBeep.ts';
import {
  type CountLine,
  countSender,
  type ReadProgress,
  type TypedQuantity,
} from '../api/count.ts';
import { applyLocalCounts } from './applyLocalCounts.ts';

/** Delay in milliseconds after the last typed quantity, before all typed quantities are sent in one request. */
const typingPauseMs = 700;

/** State of a line that this device has changed, or received from the server, since the list was loaded. */
interface LocalLine {
  answer?: InventoryCountItem | undefined;
  answeredAt: number;
  /**
   * Quantity that the server hasn't confirmed yet. Null: the user has cleared the quantity. Undefined: there is nothing
   * to confirm.
   */
  counted?: number | null | undefined;
  /** Number of changes to this line that the server hasn't answered yet. */
  unanswered: number;
  /**
   * Line as the user saw it before the unanswered changes. Later counts of other users aren't in it, because the screen
   * shows the user's own quantity until all changes are answered.
   */
  before?: InventoryCountItem | undefined;
  /**
   * Refusal of one of the unanswered changes, because another user has counted the line. The later ones are based on
   * that change, so they are refused too.
   */
  refusal?: ApiError | undefined;
}

export interface LastScan {
  item: InventoryCountItem;
  code: string;
  qty: number;
  /** Number of the scan, which tells two scans of the same line apart. */
  seq: number;
}

interface CountingState {
  lines: Readonly<Record<string, LocalLine>>;
  lastScan: LastScan | null;
  /** Scanned code that matches no loaded line, while the server looks for it. Null: none. */
  reading: string | null;
  /** Text that was entered in the scan field, doesn't look like a code, and matches no line. Null: none. */
  notFound: string | null;
}

interface CountingOptions {
  /**
   * Returns the loaded lines. A scanned code is looked up there first, so that the new quantity appears before the
   * server has answered.
   */
  lines: () => readonly CountLine[];
  onSummary: (summary: InventoryCountSummary) => void;
  /** Called after a failed request that the server may have processed nevertheless. */
  onUnsure: () => void;
  /** Called when the server reports a conflict: another user may have applied or cancelled the stock count. */
  onConflict: () => void;
}

export type Counting = ReturnType<typeof createCounting>;

/** Change that isn't sent yet: a typed quantity, or a number of pieces to add to the counted quantity. */
type Waiting = { typed: number | null } | { pieces: number };

const nothing: LocalLine = { answeredAt: Number.NEGATIVE_INFINITY, unanswered: 0 };

/**
 * Creates the state of an open stock count, and the functions that change it by typing or scanning. Changes are shown
 * at once, and sent one after another in the order in which they were made.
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
  /** Time of the latest change in `queue`. */
  let queuedAt = 0;
  let lastTurn: Promise<unknown> = Promise.resolve();
  let running = 0;
  let failures = 0;
  let lastAnswerAt = Number.NEGATIVE_INFINITY;
  let reads = 0;
  let sendings = 0;
  /** Number of lines that this device has counted, minus those that it has made uncounted again. */
  let newlyCounted = 0;

  const local = (lineId: string) => store.getState().lines[lineId] ?? nothing;
  const change = (lineId: string, changes: Partial<LocalLine>) =>
    store.setState(({ lines }) => ({
      lines: { ...lines, [lineId]: { ...nothing, ...lines[lineId], ...changes } },
    }));

  function expect(lineId: string, counted: number | null) {
    const { unanswered } = local(lineId);
    if (unanswered === 0) {
      const line = lines().find(({ id }) => id === lineId);
      change(lineId, { before: line && confirmed(line), refusal: undefined });
    }
    change(lineId, { counted, unanswered: unanswered + 1 });
  }

  /** Updates `before` after a saved change, so that the next change isn't refused because of it. */
  function updateBefore(lineId: string, changed: (counted: number | null) => number | null) {
    const { before } = local(lineId);
    if (before) change(lineId, { before: { ...before, countedQty: changed(before.countedQty) } });
  }

  /** Throws if an earlier change was refused on which the line's unanswered changes are based. */
  function throwRefusal(lineId: string) {
    const { refusal } = local(lineId);
    if (refusal) throw refusal;
  }

  function settle(lineId: string) {
    const unanswered = local(lineId).unanswered - 1;
    change(lineId, unanswered > 0 ? { unanswered } : { unanswered: 0, counted: undefined });
  }

  /** `scanned`: number of scanned pieces that `items` now include. */
  function take(items: readonly InventoryCountItem[], summary: InventoryCountSummary, scanned = 0) {
    lastAnswerAt = performance.now();
    const loaded = new Map(lines().map((line) => [line.id, line]));
    for (const item of items) {
      const line = loaded.get(item.id);
      // A line that isn't loaded was counted before if it has more pieces than were scanned now.
      const wasCounted = line ? isCounted(confirmed(line)) : (item.countedQty ?? 0) > scanned;
      newlyCounted += Number(isCounted(item)) - Number(wasCounted);
      change(item.id, { answer: item, answeredAt: lastAnswerAt });
    }
    onSummary(summary);
  }

  /** Returns the line as the server last confirmed it, without later changes on this device. */
  const confirmed = (line: CountLine) => shownLine(line, { ...local(line.id), counted: undefined });

  /**
   * Updates the lines with the quantities counted by all users. `read`: all lines that were counted at the time
   * `askedAt`. Lines that aren't in `read` become uncounted.
   *
   * If the server has confirmed a change from this device after `askedAt`, `read` is older than that change, and the
   * line stays as it is.
   */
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

  /** Sends all unsent changes and waits for the responses. Resolves with false if a change could not be saved. */
  async function flush(): Promise<boolean> {
    clearTimeout(timer);
    const failuresBefore = failures;
    if (queue.size > 0) {
      sendings += 1;
      const waiting = [...queue];
      const madeAt = queuedAt;
      queue.clear();
      const typed = waiting.flatMap(([itemId, each]) =>
        'typed' in each ? [{ itemId, countedQty: each.typed }] : [],
      );
      for (const each of typed) noteWrite(each, each.itemId);
      for (let start = 0; start < typed.length; start += maxCountLinesPerPage) {
        const part = typed.slice(start, start + maxCountLinesPerPage);
        void inTurn(() => save(part, madeAt));
      }
      for (const [itemId, each] of waiting) {
        if (!('pieces' in each)) continue;
        const added = { itemId, qty: each.pieces };
        noteWrite(added, itemId);
        void inTurn(() => add(added, madeAt));
      }
    }
    await lastTurn;
    return failures === failuresBefore;
  }

  async function save(typed: TypedQuantity[], madeAt: number) {
    try {
      for (const { itemId } of typed) throwRefusal(itemId);
      const seen = typed.flatMap(({ itemId }) => local(itemId).before ?? []);
      const { items, summary } = await send.counts(typed, seen, madeAt);
      take(items, summary);
      for (const each of typed) {
        updateBefore(each.itemId, () => each.countedQty);
        settleWrite(each);
      }
    } catch (failure) {
      if (typed.length > 1 && isAboutContent(failure)) {
        // One refused quantity makes the server refuse the whole request, so each quantity is sent again alone.
        for (const each of typed) await save([each], madeAt);
        return;
      }
      if (isChangedMeanwhile(failure)) {
        for (const { itemId } of typed) change(itemId, { refusal: failure });
      }
      tellUnsaved(failure, typed);
    }
    for (const { itemId } of typed) settle(itemId);
  }

  async function add(added: { itemId: string; qty: number }, madeAt: number) {
    try {
      // The user has added pieces and removed the same number again, so there is nothing to send.
      if (added.qty !== 0) {
        throwRefusal(added.itemId);
        const { item, summary } = await send.scan(added, madeAt);
        take([item], summary);
        updateBefore(item.id, (counted) => withPieces(counted, added.qty));
      }
      settleWrite(added);
    } catch (failure) {
      tellUnsaved(failure, [added]);
    }
    settle(added.itemId);
  }

  function tellUnsaved(failure: unknown, unsaved: readonly { itemId: string }[]) {
    failures += 1;
    // The server's message about another user's count names only the stock count, and not the line.
    const [line] = isChangedMeanwhile(failure)
      ? unsaved.map(({ itemId }) => local(itemId).before)
      : [];
    // After a conflict, the stock count is closed or the message already says what to do.
    const advice = isConflict(failure) ? '' : ' Confira e digite de novo.';
    const name = line && joined(' · ', [line.productName, line.variantName]);
    const description = name
      ? `Não salvamos a quantidade de ${name}.`
      : `A quantidade não foi salva.${advice}`;
    const reason = name
      ? `Outra pessoa também contou ${name}.`
      : `${errorMessage(failure)} ${description}`;
    const stayOnScreen = unsaved.map((each) => settleWrite(each, { error: failure, reason }));
    if (!stayOnScreen.includes(true)) toast.error(errorMessage(failure), { description });
    if (!isRefusal(failure)) onUnsure();
    if (isConflict(failure)) onConflict();
  }

  function wait(lineId: string, counted: number | null, waiting: Waiting) {
    if (queue.has(lineId)) change(lineId, { counted });
    else expect(lineId, counted);
    queue.set(lineId, waiting);
    queuedAt = steadyNow();
    clearTimeout(timer);
    timer = setTimeout(flush, typingPauseMs);
  }

  const type = (lineId: string, counted: number | null) =>
    wait(lineId, counted, { typed: counted });

  /**
   * Adds pieces to the counted quantity, or removes them if `qty` is negative. Only the difference is sent, so that the
   * server still compares the total with the stock at the time of the first count. If the new total were sent, the
   * server would compare it with the current stock, and pieces sold since the first count would look like a surplus.
   *
   * For an uncounted line, the first piece is sent as a quantity.
   */
  function step(line: InventoryCountItem, qty: number) {
    const counted = withPieces(line.countedQty, qty);
    const before = queue.get(line.id);
    if (line.countedQty === null || (before && 'typed' in before)) return type(line.id, counted);
    wait(line.id, counted, { pieces: (before?.pieces ?? 0) + qty });
  }

  /**
   * Saves the state of a line before the first key of a possible barcode. If a barcode follows, its digits have changed
   * the quantity field. The field then gets its old text back, but this counts as a newly typed quantity that has to be
   * sent. The returned function discards that change and restores the saved state.
   *
   * On a slow PC, the first digits of the barcode may already have been sent as a quantity. Then the returned function
   * does nothing, because the old quantity has to be sent as a correction.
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
    // Waits until the scan is visible. The first sound on a page takes time to start, and would delay the display.
    void painted().then(() => playScanBeep(true));
    return lastScan.seq;
  }

  /**
   * Adds `qty` pieces to the line with this code, or removes them if `qty` is negative. Resolves with false if the
   * request failed.
   */
  function scan(code: string, qty: number): Promise<boolean> {
    void flush();
    const madeAt = steadyNow();
    const scanned = { barcode: code, qty };
    noteWrite(scanned, code);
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
        if (known) throwRefusal(known.id);
        const { item, summary } = await send.scan(scanned, madeAt);
        take([item], summary, qty);
        updateBefore(item.id, (counted) => withScan(counted, qty));
        settleWrite(scanned);
        if (item.id !== known?.id) showScan(item, code, qty);
        return true;
      } catch (failure) {
        failures += 1;
        playScanBeep(false);
        vibrate(160);
        if (seq !== undefined && store.getState().lastScan?.seq === seq) {
          store.setState({ lastScan: before });
        }
        const isName =
          failure instanceof ApiError && failure.status === 404 && !looksLikeCode(code);
        const reason = `Leitura de ${code}: ${errorMessage(failure)}`;
        const staysOnScreen = settleWrite(scanned, { error: failure, isShown: isName, reason });
        if (isName) {
          store.setState({ notFound: code });
        } else if (!staysOnScreen) {
          const description = isRefusal(failure)
            ? undefined
            : `A leitura de ${code} não foi confirmada. Leia de novo.`;
          toast.error(errorMessage(failure), { description });
        }
        if (!isRefusal(failure)) onUnsure();
        if (isConflict(failure)) onConflict();
        return false;
      } finally {
        if (known) settle(known.id);
        if (store.getState().reading === code) store.setState({ reading: null });
      }
    });
  }

  /**
   * Returns how many of the counted lines this device hasn't counted: those of other users, and those that were counted
   * before the page was opened.
   */
  const countedElsewhere = (countedItems: number) => countedItems - newlyCounted;

  /**
   * Notes the number of counted lines that the user sees when a question opens. Counts of this device that the server
   * confirms later are added, so that they don't look like those of a colleague.
   */
  function noteProgress(countedItems: number): ReadProgress {
    const others = countedElsewhere(countedItems);
    return async () => {
      await flush();
      return others + newlyCounted;
    };
  }

  return {
    store,
    follow,
    countedElsewhere,
    noteProgress,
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

/** Returns the line in its latest state, including changes on this device that the server hasn't confirmed. */
export function shownLine<Line extends InventoryCountItem & { askedAt?: number }>(
  line: Line,
  here: LocalLine | undefined,
): InventoryCountItem {
  if (!here) return line;
  const isNewer = here.answer && here.answeredAt > (line.askedAt ?? Number.NEGATIVE_INFINITY);
  return applyLocalCounts(isNewer && here.answer ? here.answer : line, here.counted);
}

const isCounted = ({ countedQty }: InventoryCountItem) => countedQty !== null;

const withPieces = (counted: number | null, qty: number) =>
  roundQty(Math.max(0, (counted ?? 0) + qty));

/**
 * Returns the quantity after a scan. Null ("not counted") when all scanned pieces are removed again, because 0 would
 * mean that the shelf is empty.
 */
function withScan(counted: number | null, qty: number): number | null {
  const sum = withPieces(counted, qty);
  return qty < 0 && sum === 0 ? null : sum;
}

/**
 * Finds the loaded line with this barcode or SKU. Undefined: no line or several lines match, so the server has to find
 * the right one.
 */
function lineWithCode(lines: readonly CountLine[], code: string): CountLine | undefined {
  const wanted = codeKey(code);
  const [line, other] = lines.filter(
    ({ barcode, sku }) => codeKey(barcode) === wanted || codeKey(sku) === wanted,
  );
  return other ? undefined : line;
}

/** Tells whether the text can be a code. Texts without digits are taken for product names. */
export const looksLikeCode = (text: string) => /^[a-z\d-]{6,}$/i.test(text) && /\d/.test(text);

/**
 * Tells whether the server refused a request because of one of its lines. Other reasons, such as a closed stock count,
 * concern all lines.
 */
const isAboutContent = (failure: unknown) =>
  isChangedMeanwhile(failure) ||
  (failure instanceof ApiError && [400, 404, 422].includes(failure.status));
