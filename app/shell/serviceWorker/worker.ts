/// <reference lib="webworker" />
export {};

declare const self: ServiceWorkerGlobalScope;
/** Version of the app, and the paths of its files. Both are filled in by the build. */
declare const __VERSION__: string;
declare const __FILES__: string[];

const prefix = 'torvi-';
const cacheName = prefix + __VERSION__;
const page = '/index.html';
/** Path of the cache entry that is added to a version's cache once the version is in use. */
const ranMark = '/ran';

self.addEventListener('install', (event) => event.waitUntil(keepFiles()));
self.addEventListener('activate', (event) => event.waitUntil(takeOver()));
self.addEventListener('message', ({ data }) => {
  if (data === 'activate') void self.skipWaiting();
});
self.addEventListener('fetch', (event) => {
  const { pathname, origin } = new URL(event.request.url);
  // Requests to the API and to the shop's public pages always go to the server.
  const isOurs = origin === location.origin && !/^\/(api|vitrine)\//.test(pathname);
  if (event.request.method === 'GET' && isOurs) event.respondWith(answer(event.request));
});

/** Saves all files of the app, so that every screen works offline, even if it was never opened. */
async function keepFiles() {
  const cache = await caches.open(cacheName);
  await Promise.all(
    __FILES__.map(async (file) => {
      // A file with a hash in its name is the same in every version, so it can be copied from an older cache.
      const neverChanges = /-[\w-]{8}\.\w+$/.test(file);
      const kept = neverChanges ? await caches.match(file) : undefined;
      if (kept) await cache.put(file, kept);
      else await cache.put(file, await fetchFile(file, neverChanges ? 'default' : 'reload'));
    }),
  );
}

/**
 * Loads a file. Throws if the server returns the app's HTML page instead, as many hosts do when a file is missing, for
 * example during a release.
 */
async function fetchFile(file: string, cache: RequestCache): Promise<Response> {
  const answer = await fetch(file, { cache });
  const isPage = answer.headers.get('content-type')?.startsWith('text/html');
  if (answer.ok && (!isPage || file === page)) return answer;
  // The browser may have cached that wrong response, so the file is requested once more without the cache.
  if (cache === 'default') return fetchFile(file, 'reload');
  throw new TypeError(`${file} could not be fetched`);
}

/**
 * Deletes the caches of older versions, except that of the version used last: another tab may still run that version
 * and load more of its screens.
 */
async function takeOver() {
  const others = (await caches.keys()).filter(
    (name) => name.startsWith(prefix) && name !== cacheName,
  );
  const ran = await Promise.all(others.map((name) => caches.match(ranMark, { cacheName: name })));
  const last = others.findLast((_, index) => ran[index]);
  await Promise.all(others.filter((name) => name !== last).map((name) => caches.delete(name)));

  const cache = await caches.open(cacheName);
  await cache.put(ranMark, new Response());
  await self.clients.claim();
}

async function answer(request: Request): Promise<Response> {
  // A URL that ends like a file name, such as an image in its own tab, isn't a screen of the app.
  const isScreen = request.mode === 'navigate' && !/\.\w{2,5}$/.test(new URL(request.url).pathname);
  const file = isScreen ? page : request;
  const cache = await caches.open(cacheName);
  return (await cache.match(file)) ?? (await caches.match(file)) ?? fetch(request);
}
