import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { chargedPriceCents, type OrderCreateRequest, type PosProduct } from '@torvi/contracts';
import { median, type Report } from './figures.ts';
import type { OldShops, Seller } from './oldShops.ts';

/**
 * Duration of the test with many open pages. Longer than the heartbeat interval, so that each page gets a heartbeat.
 */
const sellingMs = 30_000;
/** Pause between two sales. Shorter than in a real store. */
const pauseMs = 2_000;
const rounds = 20;
const crowdSize = 1_000;

/** Requests that the pages of a store send most often. */
const lists = [
  '/orders/counts',
  '/orders?pageSize=30',
  '/orders?pageSize=30&page=600',
  '/orders?q=ana',
  '/orders?q=19000',
  '/customers?sort=top_spent',
  '/customers?filter=inactive_60d',
  '/products?sort=best_sellers',
  '/products/pos',
  '/stock/items',
  '/stock/summary',
  '/notifications',
];

/**
 * Measures the server's response times for 20 stores with 20,000 orders each: without other requests, and with 1,000
 * open pages.
 */
export async function benchManySellers(folder: string): Promise<Report> {
  const program = fileURLToPath(new URL('oldShops.ts', import.meta.url));
  const server = fork(program, [join(folder, 'old-shops')], { execArgv: ['--import', 'tsx'] });
  try {
    const [{ url, sellers }] = (await once(server, 'message')) as [OldShops];
    const [first] = sellers;
    if (!first) throw new Error('Nobody sells');
    const alone: Record<string, number[]> = {};
    for (const list of lists) {
      const times: number[] = [];
      for (let round = 0; round < rounds; round++) times.push(await timeOf(url, first, list));
      alone[list] = times;
    }
    const sales = await workOfSales(server, url, sellers);
    const waits = await waitInCrowd(url, sellers);
    return {
      title: 'O servidor com 20 lojas de 20.000 pedidos',
      rows: [
        ...Object.entries(alone).map(([list, times]) => ({
          what: `GET ${list}`,
          ...spread(times),
        })),
        { what: 'venda, em tempo de processador do servidor', ...spread(sales) },
        { what: `leitura, com ${crowdSize} telas abertas e uma loja vendendo`, ...spread(waits) },
      ],
    };
  } finally {
    server.kill();
    if (server.exitCode === null && server.signalCode === null) await once(server, 'exit');
  }
}

/**
 * Formats measured times for a row of the report. The shortest time varies least between runs, because other programs
 * on the machine can only make a request slower.
 */
const spread = (times: number[]) => ({
  median: `${median(times).toFixed(1)} ms`,
  best: `${Math.min(...times).toFixed(1)} ms`,
  worst: `${Math.max(...times).toFixed(1)} ms`,
  times: times.length,
});

/**
 * Measures the server's processor time per sale. The response time would mostly depend on the disk and on other
 * programs. The first round isn't measured, because the server still compiles its code.
 */
async function workOfSales(
  server: ChildProcess,
  url: string,
  sellers: readonly Seller[],
): Promise<number[]> {
  const sales = await Promise.all(
    sellers.map(async (seller) => ({ seller, sale: await saleOf(url, seller) })),
  );
  const times: number[] = [];
  for (let round = 0; round <= rounds; round++) {
    const before = await busyMs(server);
    for (const { seller, sale } of sales) await timeOf(url, seller, '/orders', sale);
    if (round > 0) times.push(((await busyMs(server)) - before) / sales.length);
  }
  return times;
}

async function busyMs(server: ChildProcess): Promise<number> {
  server.send('busy');
  const [{ user, system }] = (await once(server, 'message')) as [NodeJS.CpuUsage];
  return (user + system) / 1000;
}

/**
 * Sells every two seconds. After each sale, an open page of the same store requests the order counts, as the app does.
 */
async function keepSelling(url: string, seller: Seller) {
  const over = new AbortController();
  const end = Date.now() + sellingMs;
  const listening = listen(url, seller, over.signal, () => timeOf(url, seller, '/orders/counts'));
  const sale = await saleOf(url, seller);
  while (Date.now() < end) {
    await timeOf(url, seller, '/orders', sale);
    await timeOf(url, seller, '/products/pos');
    await sleep(pauseMs);
  }
  over.abort();
  await listening;
}

/** Measures response times while 1,000 pages are open and one store sells. */
async function waitInCrowd(url: string, sellers: readonly Seller[]): Promise<number[]> {
  const people = Array.from({ length: crowdSize / sellers.length }, () => sellers).flat();
  // Opened one after another, because the operating system resets connections if too many wait for a busy server.
  const pages: Response[] = [];
  for (const person of people) pages.push(await openPage(url, person));
  const [first, somebody] = [sellers[0], sellers.at(-1)];
  const waits: number[] = [];
  const selling = first && keepSelling(url, first);
  const end = Date.now() + sellingMs;
  while (somebody && Date.now() < end) {
    waits.push(await timeOf(url, somebody, '/notifications'));
    await sleep(20);
  }
  await selling;
  await Promise.all(pages.map((page) => page.body?.cancel()));
  return waits;
}

async function saleOf(url: string, seller: Seller): Promise<OrderCreateRequest> {
  const { productId, customerId } = seller;
  const catalogue: PosProduct[] = await (await ask(url, seller, '/products/pos')).json();
  const product = catalogue.find(({ id }) => id === productId);
  if (!product) throw new Error('Nothing to sell');
  const amountCents = chargedPriceCents(product);
  return {
    customerId,
    items: [{ productId, quantity: 1 }],
    payments: [{ method: 'cash', amountCents }],
  };
}

/** Calls `onSale` for each sale in the store, until `signal` aborts. */
async function listen(url: string, seller: Seller, signal: AbortSignal, onSale: () => void) {
  const stream = await openPage(url, seller, { signal });
  const texts = stream.body?.pipeThrough(new TextDecoderStream()) ?? [];
  try {
    for await (const text of texts) {
      for (const _ of text.matchAll(/event: order\.created/g)) onSale();
    }
  } catch (failure) {
    if (!signal.aborted) throw failure;
  }
}

async function openPage(url: string, seller: Seller, options?: RequestInit) {
  const { ticket } = await (await ask(url, seller, '/events/ticket', {})).json();
  return fetch(`${url}/api/events?ticket=${ticket}`, options);
}

async function timeOf(url: string, seller: Seller, address: string, body?: object) {
  const start = performance.now();
  await (await ask(url, seller, address, body)).arrayBuffer();
  return performance.now() - start;
}

async function ask(url: string, { token }: Seller, address: string, body?: object) {
  const answer = await fetch(`${url}/api${address}`, {
    method: body ? 'POST' : 'GET',
    headers: {
      'x-client-type': 'mobile',
      'x-requested-with': 'fetch',
      authorization: `Bearer ${token}`,
    },
    ...(body && { body: JSON.stringify(body) }),
  });
  if (!answer.ok) throw new Error(`${address}: ${await answer.text()}`);
  return answer;
}
