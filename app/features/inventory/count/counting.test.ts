// @vitest-environment happy-dom
import {
  changedMeanwhileCode,
  type InventoryCountItem,
  type InventoryCountSummary,
  idempotencyKeyHeader,
  type SeenValues,
  serverSupportHeader,
} from '@torvi/contracts';
import { onToastWaiting } from '@torvi/ui';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CountLine, CountLinesPage } from '../api/count.ts';
import { applyLocalCounts } from './applyLocalCounts.ts';
import { type Counting, createCounting, looksLikeCode, shownLine } from './counting.ts';
import { nextLinesPage } from './nextLinesPage.ts';

/**
 * An uncounted line whose `currentStock` (10) differs from its `systemQty` (12), so that results
 * show which of the two was used. Its `askedAt` lies before the 0 that loaded lines carry below.
 */
const shirt: CountLine = {
  id: 'shirt',
  variantId: null,
  productName: 'Camiseta',
  variantName: null,
  code: null,
  sku: null,
  barcode: '7891000000017',
  thumbUrl: null,
  unit: 'un',
  currentStock: 10,
  orderedQty: 0,
  systemQty: 12,
  countedQty: null,
  difference: null,
  costCents: 15_00,
  differenceCostCents: null,
  askedAt: -1,
};
const skirt: CountLine = { ...shirt, id: 'skirt', productName: 'Saia', barcode: '7891000000024' };

// `is` lists the counted quantity, the system quantity, the difference and its cost in cents. A
// first count of 7 gives 7 - 10 = -3, and -3 × 1500 = -4500. A later count of 13.5 is compared
// with the noted 12 instead: 1.5 × 1500 = 2250.
test.each([
  { what: 'a first count takes the stock of now', line: {}, counted: 7, is: [7, 10, -3, -45_00] },
  {
    what: 'a later one keeps the stock of the first',
    line: { countedQty: 12, difference: 0 },
    counted: 13.5,
    is: [13.5, 12, 1.5, 22_50],
  },
  { what: 'no cost, no amount', line: { costCents: null }, counted: 7, is: [7, 10, -3, null] },
  {
    what: 'not counted after all',
    line: { countedQty: 11, difference: -1, differenceCostCents: -15_00 },
    counted: null,
    is: [null, 12, null, null],
  },
  { what: 'nothing waits', line: { countedQty: 12 }, counted: undefined, is: [12, 12, null, null] },
])('$what', ({ line, counted, is }) => {
  const shown = applyLocalCounts({ ...shirt, ...line }, counted);
  expect([shown.countedQty, shown.systemQty, shown.difference, shown.differenceCostCents]).toEqual(
    is,
  );
});

// Words, a short number and a text with a space must stay searches by name, even if they contain
// digits.
test.each([
  ['7891000000017', true],
  ['0018-PP-PRETA', true],
  ['camiseta', false],
  ['12345', false],
  ['calça 2024', false],
])('"%s" is taken for a code: %s', (text, isCode) => {
  expect(looksLikeCode(text)).toBe(isCode);
});

/**
 * Builds a page of at most two lines that carry the same `askedAt` as the page itself.
 */
const linesPage = (page: number, total: number, ids: number[], askedAt = 0): CountLinesPage => ({
  items: ids.map((id) => ({ ...shirt, id: String(id), askedAt })),
  page,
  pageSize: 2,
  total,
  askedAt,
});

test.each([
  { what: 'nothing was counted', pages: [linesPage(1, 5, [1, 2])], counted: [], next: 2 },
  { what: 'all that is shown was', pages: [linesPage(1, 5, [1, 2])], counted: [1, 2], next: 1 },
  {
    what: 'the last page came short',
    pages: [linesPage(1, 5, [1, 2]), linesPage(2, 3, [5], 9)],
    counted: [1, 2],
    next: 1,
  },
  {
    what: 'everything is here',
    pages: [linesPage(1, 3, [1, 2]), linesPage(2, 3, [3], 9)],
    counted: [],
    next: undefined,
  },
])('under "Faltam" no line is passed over when $what', ({ pages, counted, next }) => {
  const isCounted = (id: string) => counted.includes(Number(id) as never);
  // Time 5 lies after the first page was asked for (0) and before the second (9), so only the
  // first page is out of date. -1 means that nothing was counted.
  const seen = {
    lastAt: counted.length > 0 ? 5 : -1,
    now: (line: CountLine) => ({ ...line, countedQty: isCounted(line.id) ? 1 : null }),
  };
  expect(nextLinesPage('pending', pages, seen)).toBe(next);
});

interface Sent {
  method: string;
  path: string;
  /**
   * Idempotency key of the request, or null if the header is absent.
   */
  key: string | null;
  body: {
    items?: { itemId: string; countedQty: number | null }[];
    barcode?: string;
    itemId?: string;
    qty?: number;
    /**
     * Quantities that the change is based on, grouped by path and then by field.
     */
    seen?: SeenValues;
  };
}

/**
 * Requests that the fake server has received. `answers` holds its next responses; without any, the server accepts every
 * request.
 */
let sent: Sent[];
let answers: ((request: Sent) => Response | Promise<Response>)[];
let counting: Counting;
const toasts = vi.fn();
const onConflict = vi.fn();
/**
 * Returns a function that builds a new response for each call, because a response body can be read
 * only once.
 */
const refused =
  (status: number, code = 'INVALID', details = {}) =>
  () =>
    Response.json({ error: { code, message: 'Não dá.', details } }, { status });

/** Refuses a change because a colleague has counted the line. `countedQty`: quantity that the server has now. */
const refusedFor = (countedQty: number) => (request: Sent) => {
  // Takes the path from the request itself, so that the refusal names the same record as the
  // change it answers.
  const [path = ''] = Object.keys(request.body.seen ?? {});
  const seen = { [path]: { 'items.items.shirt.countedQty': countedQty } };
  return refused(409, changedMeanwhileCode, { seen })();
};

/**
 * Plays the server, but without memory: each change is applied to the constant lines, not to
 * earlier changes. A scan or an added piece is answered with the shirt whatever barcode was sent,
 * and its counted quantity is just the `qty` of the request. Tests that need a running total
 * therefore pass one in, as in `accept({ body: { qty: 8 } })`.
 */
function accept({ body }: Sent) {
  const summary = {} as InventoryCountSummary;
  const answer = (line: InventoryCountItem, countedQty: number | null) =>
    applyLocalCounts(line, countedQty);
  if (body.items) {
    const items = body.items.map(({ itemId, countedQty }) =>
      answer(itemId === 'shirt' ? shirt : skirt, countedQty),
    );
    return Response.json({ items, summary });
  }
  return Response.json({ item: answer(shirt, body.qty ?? 1), summary });
}

beforeEach(() => {
  // Comes before `createCounting`, so that the timers of the counting run on the fake clock.
  vi.useFakeTimers();
  sent = [];
  answers = [];
  vi.stubGlobal('fetch', async (url: string, { method, headers, body }: RequestInit) => {
    const request: Sent = {
      method: method ?? '',
      path: new URL(url, location.origin).pathname,
      key: new Headers(headers).get('idempotency-key'),
      body: JSON.parse(String(body)),
    };
    // Recorded before it is answered, so refused requests appear in `sent` too.
    sent.push(request);
    return (answers.shift() ?? accept)(request);
  });
  // `lines` keeps returning the two uncounted constants, so a quantity on screen can only come
  // from the counting itself.
  counting = createCounting('c', {
    lines: () => [shirt, skirt],
    onSummary: () => {},
    onUnsure: () => {},
    onConflict,
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  toasts.mockReset();
});
// Registered once for the whole file, which is why `toasts` is cleared after each test.
onToastWaiting(toasts);

/**
 * Reads the quantity as a row would show it, with the store's entry merged into the loaded line.
 */
const countedOf = (line: CountLine) =>
  shownLine(line, counting.store.getState().lines[line.id]).countedQty;

// The request leaves 700 ms after the last change and carries only final quantities: 3 and 30 are
// replaced by 300. The skirt's 0 is sent as a count and not dropped as empty.
test('what is typed shows at once and is sent together once typing pauses', async () => {
  for (const quantity of [3, 30, 300]) counting.type('shirt', quantity);
  counting.type('skirt', 0);
  expect([countedOf(shirt), countedOf(skirt)]).toEqual([300, 0]);
  await vi.advanceTimersByTimeAsync(699);
  expect(sent).toHaveLength(0);
  await vi.advanceTimersByTimeAsync(1);
  expect(sent.map(({ body }) => body.items)).toEqual([
    [
      { itemId: 'shirt', countedQty: 300 },
      { itemId: 'skirt', countedQty: 0 },
    ],
  ]);
  expect(counting.isBusy()).toBe(false);
});

// After 50 ms the 72 hasn't left yet, so putting back the 7 needs no request. After 700 ms the 72
// is already sent, and a second request has to restore the 7.
test.each([
  { pause: 50, what: 'leaves no trace', counts: [] },
  { pause: 700, what: 'is corrected where a part was sent', counts: [72, 7] },
])('a code that ran into a quantity $what', async ({ pause, counts }) => {
  counting.type('shirt', 7);
  await counting.flush();
  sent = [];
  // Must be called before the first digit of the code changes the line, since it notes what to
  // return to.
  const putBack = counting.remember('shirt');
  counting.type('shirt', 72);
  await vi.advanceTimersByTimeAsync(pause);
  counting.type('shirt', 7);
  putBack();
  await counting.flush();
  expect(sent.map(({ body }) => body.items?.[0]?.countedQty)).toEqual(counts);
  expect(countedOf(shirt)).toBe(7);
});

// Starting from 2, the shirt makes 3 although its quantity hasn't been sent. Changing the shirt
// again adds nothing, and the skirt makes 4.
test('own counts that are still on their way when a question opens are none of a colleague', async () => {
  counting.type('shirt', 5);
  const readProgress = counting.noteProgress(2);
  expect(await readProgress()).toBe(3);
  counting.type('shirt', 6);
  counting.type('skirt', 1);
  expect(await readProgress()).toBe(4);
});

test('a refused quantity falls back alone, and whoever waits for it is told', async () => {
  counting.type('shirt', 99_999_999);
  counting.type('skirt', 4);
  // The first refusal answers the request with both lines, the second the shirt on its own. The
  // skirt then finds no answer waiting and is accepted.
  answers = [refused(400), refused(400)];
  expect(await counting.flush()).toBe(false);
  expect([countedOf(shirt), countedOf(skirt)]).toEqual([null, 4]);
  expect(toasts).toHaveBeenCalledOnce();
  // The refused quantity is gone by now, so nothing is left that could fail.
  expect(await counting.flush()).toBe(true);
});

test('whoever goes on counting after somebody else has ended the count, sees that it is over', async () => {
  // A 409 without `changedMeanwhileCode` concerns the whole count rather than a single line, and
  // leads to `onConflict`.
  answers = [refused(409)];
  counting.type('shirt', 5);
  expect(await counting.flush()).toBe(false);
  expect(onConflict).toHaveBeenCalledOnce();
});

test('a quantity typed while an older one is on its way stays', async () => {
  counting.type('shirt', 5);
  // Types the 6 while the request with the 5 is still open. The answer confirms only the 5 and
  // must not overwrite the newer quantity, which the second flush sends.
  answers = [
    (request) => {
      counting.type('shirt', 6);
      return accept(request);
    },
  ];
  await counting.flush();
  expect(countedOf(shirt)).toBe(6);
  await counting.flush();
  expect(sent.at(-1)?.body.items).toEqual([{ itemId: 'shirt', countedQty: 6 }]);
});

// Each of these changes builds on the 5 that is being refused, so it has to fall with it, and the
// shirt ends up uncounted. The skirt was typed in the same moment but depends on nothing refused,
// so it is still sent.
test.each([
  { what: 'a corrected quantity', change: () => counting.type('shirt', 6) },
  { what: 'an added piece', change: () => counting.step({ ...shirt, countedQty: 5 }, 1) },
  { what: 'a scan', change: () => void counting.scan('7891000000017', 1) },
])(
  '$what is refused together with the quantity before it if a colleague has counted',
  async ({ change }) => {
    counting.type('shirt', 5);
    answers = [
      () => {
        change();
        counting.type('skirt', 3);
        // Not awaited: this flush can't finish before the answer that is being built here, so
        // waiting for it would block both.
        void counting.flush();
        return refused(409, changedMeanwhileCode)();
      },
    ];
    await counting.flush();
    await counting.flush();
    expect(sent.map(({ body }) => body.items)).toEqual([
      [{ itemId: 'shirt', countedQty: 5 }],
      [{ itemId: 'skirt', countedQty: 3 }],
    ]);
    expect([countedOf(shirt), countedOf(skirt)]).toEqual([null, 3]);

    // A quantity typed after all answers isn't based on the refused one.
    counting.type('shirt', 8);
    expect(await counting.flush()).toBe(true);
    expect(countedOf(shirt)).toBe(8);
  },
);

// `seen` is the quantity the user had in view when typing the 6. After a saved 5 it is 5, and
// after an invalid quantity it is null, as nothing was counted. If a scan showed 1 and the server
// answers 8, it stays 1, because the user never saw the 8 before typing.
test.each([
  { what: 'saved', first: () => counting.type('shirt', 5), answer: accept, seen: 5 },
  { what: 'invalid', first: () => counting.type('shirt', 1e9), answer: refused(400), seen: null },
  {
    what: 'added to what a colleague has counted',
    first: () => void counting.scan('7891000000017', 1),
    answer: () => accept({ body: { qty: 8 } } as Sent),
    seen: 1,
  },
  {
    what: 'in the loaded line before its answer came',
    // The loaded line already includes the scan whose answer is still missing. Adding the scan
    // once more would give 2 instead of 1.
    first: () => {
      void counting.scan('0018-PP-PRETA', 1);
      counting.follow([{ ...shirt, countedQty: 1, askedAt: 0 }], 0);
    },
    answer: accept,
    seen: 1,
  },
])('a correction is based on $seen if the change before it was $what', async (story) => {
  answers = [
    (request) => {
      counting.type('shirt', 6);
      void counting.flush();
      return story.answer(request);
    },
  ];
  story.first();
  await counting.flush();
  await counting.flush();
  const [values] = Object.values(sent.at(-1)?.body.seen ?? {});
  expect(values).toEqual({ 'items.items.shirt.countedQty': story.seen });
});

/** Presses "+" at the shirt. */
const addShirt = () => counting.step({ ...shirt, countedQty: countedOf(shirt) }, 1);

/** Returns the quantities of which the latest request says that the user saw them. */
const seenQuantities = () => Object.values(sent.at(-1)?.body.seen ?? {}).flatMap(Object.values);

test('"+" is refused only once for a line that a colleague counts too', async () => {
  await counting.scan('7891000000017', 1);
  expect(seenQuantities()).toEqual([]);
  // A colleague has brought the line to 7 while the user still sees 1, so the "+" that claims to
  // have seen 1 is refused.
  answers = [refusedFor(7)];
  addShirt();
  expect(await counting.flush()).toBe(false);
  expect(seenQuantities()).toEqual([1]);
  // The colleague's quantity appears with the refusal, before the lines are loaded again.
  expect(countedOf(shirt)).toBe(7);

  // From here on, added pieces no longer say what the user saw, so the colleague's next counts
  // can't refuse them. A typed total still says it, because it would replace the colleague's
  // quantity.
  addShirt();
  expect(await counting.flush()).toBe(true);
  expect(seenQuantities()).toEqual([]);
  counting.type('shirt', 9);
  await counting.flush();
  expect(seenQuantities()).toHaveLength(1);
});

// The scan made during the refusal is still sent and brings the colleague's 7 to 8. The second "+"
// falls with the first, which leaves three requests instead of four.
test('a scan counts although "+" before it is refused', async () => {
  await counting.scan('7891000000017', 1);
  answers = [
    (request) => {
      void counting.scan('7891000000017', 1);
      addShirt();
      return refusedFor(7)(request);
    },
    () => accept({ body: { qty: 8 } } as Sent),
  ];
  addShirt();
  await counting.flush();
  await counting.flush();
  expect(sent.map(({ body }) => body.barcode ?? '+')).toEqual([
    '7891000000017',
    '+',
    '7891000000017',
  ]);
  expect(countedOf(shirt)).toBe(8);
});

// The shirt's 5 isn't waiting to be sent, so its two pieces go out as one addition of 2. The
// skirt's 3 is still unsent, so the removed piece is taken off it and the total of 2 is sent.
test('pieces added on screen come to what was counted before, unless it is still being typed', async () => {
  const counted = { ...shirt, countedQty: 5 };
  counting.step(counted, 1);
  counting.step({ ...counted, countedQty: 6 }, 1);
  counting.type('skirt', 3);
  counting.step({ ...skirt, countedQty: 3 }, -1);
  expect([countedOf(shirt), countedOf(skirt)]).toEqual([7, 2]);
  await counting.flush();
  expect(sent.map(({ body }) => body)).toMatchObject([
    { items: [{ itemId: 'skirt', countedQty: 2 }] },
    { itemId: 'shirt', qty: 2 },
  ]);
});

// The line stays counted with 0 instead of becoming null, and the request carries the change of -1
// rather than the total.
test('taking off the only piece on screen says that there are none', async () => {
  counting.step({ ...shirt, countedQty: 1 }, -1);
  expect(countedOf(shirt)).toBe(0);
  await counting.flush();
  expect(sent.map(({ body }) => body)).toMatchObject([{ itemId: 'shirt', qty: -1 }]);
});

// An uncounted line has nothing to add to, so its first piece is sent as a total of 1.
test('the first piece of a line begins its count, and others who count it are followed', async () => {
  counting.step(shirt, 1);
  await counting.flush();
  expect(sent.map(({ body }) => body.items)).toEqual([[{ itemId: 'shirt', countedQty: 1 }]]);

  const read = (line: CountLine, askedAt: number) => ({ ...line, countedQty: 10, askedAt });
  // These lines were asked for at 0, before the own count was made. The shirt therefore keeps its
  // 1, while the skirt, not counted here, takes the 10.
  counting.follow([read(shirt, 0), read(skirt, 0)], 0);
  expect([countedOf(shirt), countedOf(skirt)]).toEqual([1, 10]);
  // Meanwhile another user has cleared the quantity of the skirt.
  const later = performance.now() + 1;
  // This answer is newer than the own count, so its 10 replaces the 1. The skirt is missing from
  // it and returns to its loaded, uncounted state.
  counting.follow([read(shirt, later)], later);
  expect([countedOf(shirt), countedOf(skirt)]).toEqual([10, null]);
});

// The screen shows 4 + 3 = 7 before any answer arrives. The order of the requests matters: a typed
// total that arrived after the scan would wipe out its pieces.
test('scans follow what was typed before them, one at a time', async () => {
  counting.type('shirt', 4);
  void counting.scan('7891000000017', 3);
  expect(countedOf(shirt)).toBe(7);
  await counting.scan('7891000000024', 1);
  expect(sent.map(({ method, body }) => [method, body.barcode])).toEqual([
    ['PATCH', undefined],
    ['POST', '7891000000017'],
    ['POST', '7891000000024'],
  ]);
});

// Undoing doesn't drop the scan but sends a second request with -1. The line shows null rather
// than 0, since nothing else had counted it.
test('undoing the only scan of a line leaves it uncounted', async () => {
  void counting.scan('7891000000017', 1);
  counting.undoLastScan();
  expect(countedOf(shirt)).toBeNull();
  await counting.flush();
  expect(sent.map(({ body }) => body.qty)).toEqual([1, -1]);
});

test('twelve pieces scanned offline within 35 minutes all arrive', async () => {
  const minuteMs = 60_000;
  // Keeps the fake server from `beforeEach`, to be put back when the connection returns.
  const server = fetch;
  answers = [
    (request) => {
      const answer = accept(request);
      // The app retries requests only if the server knows their keys.
      answer.headers.set(serverSupportHeader, idempotencyKeyHeader);
      return answer;
    },
  ];
  await counting.scan('7891000000024', 1);
  sent = [];

  // `fetch` rejects with a `TypeError` when the network fails. These attempts never reach `sent`.
  vi.stubGlobal('fetch', async () => Promise.reject(new TypeError('Failed')));
  // Each round moves the clock on by 3 minutes, so the first scan has to survive about 36 minutes
  // of failed attempts.
  for (let scans = 0; scans < 12; scans++) {
    void counting.scan('7891000000017', 1);
    await vi.advanceTimersByTimeAsync(3 * minuteMs);
  }
  vi.stubGlobal('fetch', server);
  await vi.advanceTimersByTimeAsync(minuteMs);
  // Counts distinct keys instead of requests, so that a repeated request with the same key isn't
  // taken for another scan.
  expect(new Set(sent.map(({ key }) => key)).size).toBe(12);
});
