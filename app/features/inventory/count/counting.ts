import type {
  InventoryCountItem,
  InventoryCountSummary,
  InventoryScanRequest,
} from '@torvi/contracts';
import { codeKey, maxCountLinesPerPage, roundQty } from '@torvi/contracts';
import { vibrate } from '@torvi/ui';
import { createStore } from 'zustand';
import { ApiError, isConflict, isRefusal } from '#core/api/errors.ts';
import { isChangedMeanwhile } from '#core/api/seenValues.ts';
import { painted } from '#core/browser/painted.ts';
import { steadyNow } from '#core/browser/steadyNow.ts';
import { noteWrite, settleWrite } from '#core/query/unsureWrites.ts';
import { playScanBeep } from '#features/products/shared/playScanBeep.ts';
import {
  type CountLine,
  countedMeanwhile,
  countSender,
  type ReadProgress,
  type TypedQuantity,
} from '../api/count.ts';
import { applyLocalCounts } from './applyLocalCounts.ts';
import { tellFailedScan, tellUnsavedQuantities } from './unsavedMessages.ts';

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
   * First of the unanswered changes that was refused because another user has counted the line. Later changes that are
   * based on it are refused too.
   */
  refused?: { change: Change; failure: ApiError } | undefined;
  /**
   * Whether the user was told that another user counts this line too. Pieces added on screen afterwards lie in another
   * place, so the server no longer compares the quantity that the user saw.
   */
  isShared?: boolean;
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

/** Pieces to add to a line. `itemId` undefined: only the server can find the line with the scanned code. */
interface AddedPieces {
  itemId: string | undefined;
  scan: InventoryScanRequest & { qty: number };
}

type Change = TypedQuantity | AddedPieces;

/** Changes that are sent together when the user pauses. */
interface Batch {
  /** Changes by the id of their line. */
  changes: Map<string, Change>;
  /** Time of the latest change. */
  madeAt: number;
  timer?: ReturnType<typeof setTimeout>;
}

const nothing: LocalLine = { answeredAt: Number.NEGATIVE_INFINITY, unanswered: 0 };

/**
 * Creates the state of an open stock count, and the functions that change it by typing or scanning. Changes are shown
 * at once, and sent one after another in the order in which they were made.
 */
export function createCounting(
  id: string,
  { lines, onSummary, onUnsure, onConflict }: CountingOptions,
) {
  const server = countSender(id);
  const store = createStore<CountingState>(() => ({
    lines: {},
    lastScan: null,
    reading: null,
    notFound: null,
  }));
  /** Requests that wait for an answer, in the order in which they are sent. They resolve with false if they fail. */
  const requests = new Set<Promise<boolean>>();
  let batch: Batch = { changes: new Map(), madeAt: 0 };
  let lastAnswerAt = Number.NEGATIVE_INFINITY;
  let scans = 0;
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
      change(lineId, { before: line && confirmed(line), refused: undefined });
    }
    change(lineId, { counted, unanswered: unanswered + 1 });
  }

  function settle(lineId: string) {
    const unanswered = local(lineId).unanswered - 1;
    change(lineId, unanswered > 0 ? { unanswered } : { unanswered: 0, counted: undefined });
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

  /** Sends all unsent changes and waits for the responses. Resolves with false if a change could not be saved. */
  async function flush(): Promise<boolean> {
    clearTimeout(batch.timer);
    if (batch.changes.size > 0) {
      const { changes, madeAt } = batch;
      batch = { changes: new Map(), madeAt };
      const typed = [...changes.values()].filter((each) => 'countedQty' in each);
      for (let start = 0; start < typed.length; start += maxCountLinesPerPage) {
        void send(typed.slice(start, start + maxCountLinesPerPage), madeAt);
      }
      for (const each of changes.values()) if ('scan' in each) void send([each], madeAt);
    }
    return (await Promise.all(requests)).every(Boolean);
  }

  /**
   * Sends typed quantities, or the pieces added to one line, after all earlier requests are answered. Resolves with false
   * if a change could not be saved.
   */
  function send(changes: readonly Change[], madeAt: number): Promise<boolean> {
    for (const each of changes) noteWrite(each, codeOf(each) ?? each.itemId);
    const request = Promise.resolve([...requests].at(-1))
      .then(() => save(changes, madeAt))
      .finally(() => requests.delete(request));
    requests.add(request);
    return request;
  }

  async function save(changes: readonly Change[], madeAt: number): Promise<boolean> {
    let isSaved = true;
    try {
      await submit(changes, madeAt);
      for (const each of changes) settleWrite(each);
    } catch (failure) {
      if (changes.length > 1 && isAboutContent(failure)) {
        // One refused quantity makes the server refuse the whole request, so each quantity is sent again alone.
        for (const each of changes) isSaved = (await save([each], madeAt)) && isSaved;
        return isSaved;
      }
      isSaved = false;
      tellFailure(failure, changes);
    }
    for (const lineId of lineIdsOf(changes)) settle(lineId);
    return isSaved;
  }

  /** Sends the changes in one request, and updates the lines with the response. Throws if the request fails. */
  async function submit(changes: readonly Change[], madeAt: number) {
    const added = changes.find((each) => 'scan' in each)?.scan;
    // The user has added pieces and removed the same number again, so there is nothing to send.
    if (added?.qty === 0) return;
    const lineIds = lineIdsOf(changes);
    const { barcode, qty = 0 } = added ?? {};
    const here = lineIds.map(local);
    for (const { refused } of here) {
      // Refuses the change together with an earlier one on which it is based. Scans are based on typed quantities only,
      // not on "+" and "−".
      if (refused && !(barcode && 'scan' in refused.change)) throw refused.failure;
    }
    const typed = changes.filter((each) => 'countedQty' in each);
    // A scanned piece is always one more, whatever the screen shows.
    const seen = here.flatMap(({ before, isShared }) =>
      barcode || (added && isShared) ? [] : (before ?? []),
    );
    const { items, summary } = added
      ? await server.scan(added, seen, madeAt)
      : await server.counts(typed, seen, madeAt);

    lastAnswerAt = performance.now();
    const loaded = new Map(lines().map((line) => [line.id, line]));
    for (const item of items) {
      const line = loaded.get(item.id);
      // A line that isn't loaded was counted before if it has more pieces than were added now.
      const wasCounted = line ? isCounted(confirmed(line)) : (item.countedQty ?? 0) > qty;
      newlyCounted += Number(isCounted(item)) - Number(wasCounted);
      // `before` must include this change, so that the next one isn't refused because of it. If the server had to find
      // the line, `before` was loaded during the scan and may include the change already.
      const { before } = local(item.id);
      const isFoundByServer = !lineIds.includes(item.id);
      const countedQty =
        added && !isFoundByServer ? withAdded(before?.countedQty ?? null, added) : item.countedQty;
      change(item.id, {
        answer: item,
        answeredAt: lastAnswerAt,
        before: before && { ...before, countedQty },
      });
      if (barcode && isFoundByServer) showScan(item, barcode, qty);
    }
    onSummary(summary);
  }

  function tellFailure(failure: unknown, changes: readonly Change[]) {
    const [first] = changes;
    const code = first && codeOf(first);
    if (code) {
      const isName = failure instanceof ApiError && failure.status === 404 && !looksLikeCode(code);
      if (isName) store.setState({ notFound: code });
      tellFailedScan(failure, { write: first, code, isShown: isName });
    } else if (first?.itemId && isChangedMeanwhile(failure)) {
      const { itemId } = first;
      const { before, counted, refused } = local(itemId);
      if (!refused) {
        // Shows the other user's quantity at once. With the old one on the screen, this user would add the same pieces
        // again.
        const answer = before && applyLocalCounts(before, countedMeanwhile(failure, itemId));
        const answeredAt = performance.now();
        change(itemId, { refused: { change: first, failure }, isShared: true, answer, answeredAt });
      }
      // Names all pieces added since `before`, because those that wait for an answer are refused too.
      const added = roundQty((counted ?? 0) - (before?.countedQty ?? 0));
      tellUnsavedQuantities(failure, changes, before, 'scan' in first ? added : undefined);
    } else {
      tellUnsavedQuantities(failure, changes);
    }
    if (!isRefusal(failure)) onUnsure();
    if (isConflict(failure)) onConflict();
  }

  function wait(lineId: string, counted: number | null, waiting: Change) {
    if (batch.changes.has(lineId)) change(lineId, { counted });
    else expect(lineId, counted);
    batch.changes.set(lineId, waiting);
    batch.madeAt = steadyNow();
    clearTimeout(batch.timer);
    batch.timer = setTimeout(flush, typingPauseMs);
  }

  const type = (lineId: string, counted: number | null) =>
    wait(lineId, counted, { itemId: lineId, countedQty: counted });

  /**
   * Adds pieces to the counted quantity, or removes them if `qty` is negative. Only the difference is sent, so that the
   * server still compares the total with the stock at the time of the first count. If the new total were sent, the
   * server would compare it with the current stock, and pieces sold since the first count would look like a surplus.
   *
   * For an uncounted line, the first piece is sent as a quantity.
   */
  function step({ id: itemId, countedQty }: InventoryCountItem, qty: number) {
    const counted = withPieces(countedQty, qty);
    const before = batch.changes.get(itemId);
    if (countedQty === null || (before && 'countedQty' in before)) return type(itemId, counted);
    wait(itemId, counted, { itemId, scan: { itemId, qty: (before?.scan.qty ?? 0) + qty } });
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
    const { changes } = batch;
    const waiting = changes.get(lineId);
    return () => {
      if (batch.changes !== changes || !changes.has(lineId)) return;
      change(lineId, { counted });
      if (waiting !== undefined) {
        changes.set(lineId, waiting);
        return;
      }
      changes.delete(lineId);
      settle(lineId);
    };
  }

  const shown = (line: CountLine | InventoryCountItem) => shownLine(line, local(line.id));

  function showScan(item: InventoryCountItem, code: string, qty: number) {
    store.setState({ lastScan: { item, code, qty, seq: ++scans }, notFound: null });
    vibrate(25);
    // Waits until the scan is visible. The first sound on a page takes time to start, and would delay the display.
    void painted().then(() => playScanBeep(true));
  }

  /**
   * Adds `qty` pieces to the line with this code, or removes them if `qty` is negative. Resolves with false if the
   * request failed.
   */
  async function scan(code: string, qty: number): Promise<boolean> {
    void flush();
    const before = store.getState().lastScan;
    const known = lineWithCode(lines(), code);
    if (known) {
      expect(known.id, withScan(shown(known).countedQty, qty));
      showScan(known, code, qty);
    } else {
      store.setState({ reading: code });
    }
    const { lastScan } = store.getState();
    const scanned = { itemId: known?.id, scan: { barcode: code, qty } };
    const isSaved = await send([scanned], steadyNow());
    if (!isSaved && store.getState().lastScan === lastScan) store.setState({ lastScan: before });
    if (store.getState().reading === code) store.setState({ reading: null });
    return isSaved;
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
    isBusy: () => batch.changes.size > 0 || requests.size > 0,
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

const withAdded = (counted: number | null, { barcode, qty }: AddedPieces['scan']) =>
  barcode === undefined ? withPieces(counted, qty) : withScan(counted, qty);

const lineIdsOf = (changes: readonly Change[]) => changes.flatMap(({ itemId }) => itemId ?? []);

/** Returns the scanned code. Undefined: the quantity was changed on screen. */
const codeOf = (change: Change) => ('scan' in change ? change.scan.barcode : undefined);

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
