/// <reference lib="webworker" />
export {};

declare const self: ServiceWorkerGlobalScope;
/** Filled in by the build: the version and the files it consists of. */
declare const __VERSION__: string;
declare const __FILES__: string[];

const prefix = 'torvi-';
const cacheName = prefix + __VERSION__;
const page = '/index.html';

self.addEventListener('install', (event) => event.waitUntil(keepFiles()));
self.addEventListener('activate', (event) => event.waitUntil(takeOver()));
self.addEventListener('message', ({ data }) => {
  if (data === 'activate') void self.skipWaiting();
});
self.addEventListener('fetch', (event) => {
  const { pathname, origin } = new URL(event.request.url);
  const isOurs = origin === location.origin && !pathname.startsWith('/api/');
  if (event.request.method === 'GET' && isOurs) event.respondWith(answer(event.request));
});

/** Every screen, opened before or not, must be there without a connection. */
async function keepFiles() {
  const cache = await caches.open(cacheName);
  await Promise.all(
    __FILES__.map(async (file) => {
      // A name with a hash says that the content is the same in every version.
      const kept = /-[\w-]{8}\.\w+$/.test(file) ? await caches.match(file) : undefined;
      if (kept) await cache.put(file, kept);
      else await cache.add(new Request(file, { cache: 'reload' }));
    }),
  );
}

/** The version before this one stays: another tab may still run on it and open its screens. */
async function takeOver() {
  const others = (await caches.keys()).filter(
    (name) => name.startsWith(prefix) && name !== cacheName,
  );
  await Promise.all(others.slice(0, -1).map((name) => caches.delete(name)));
  await self.clients.claim();
}

async function answer(request: Request): Promise<Response> {
  const file = request.mode === 'navigate' ? page : request;
  const cache = await caches.open(cacheName);
  return (await cache.match(file)) ?? (await caches.match(file)) ?? fetch(request);
}
