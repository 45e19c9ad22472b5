/// <reference lib="webworker" />
export {};

declare const self: ServiceWorkerGlobalScope;
/** Filled in by the build: the version and the files it consists of. */
declare const __VERSION__: string;
declare const __FILES__: string[];

const prefix = 'torvi-';
const cacheName = prefix + __VERSION__;
const page = '/index.html';
/** Kept beside the files of a version that has been in use. */
const ranMark = '/ran';

self.addEventListener('install', (event) => event.waitUntil(keepFiles()));
self.addEventListener('activate', (event) => event.waitUntil(takeOver()));
self.addEventListener('message', ({ data }) => {
  if (data === 'activate') void self.skipWaiting();
});
self.addEventListener('fetch', (event) => {
  const { pathname, origin } = new URL(event.request.url);
  // Neither the API nor what customers see of the shop.
  const isOurs = origin === location.origin && !/^\/(api|vitrine)\//.test(pathname);
  if (event.request.method === 'GET' && isOurs) event.respondWith(answer(event.request));
});

/** Every screen, opened before or not, must be there without a connection. */
async function keepFiles() {
  const cache = await caches.open(cacheName);
  await Promise.all(
    __FILES__.map(async (file) => {
      // A name with a hash says that the content is the same in every version.
      const neverChanges = /-[\w-]{8}\.\w+$/.test(file);
      const kept = neverChanges ? await caches.match(file) : undefined;
      if (kept) await cache.put(file, kept);
      else await cache.put(file, await fetchFile(file, neverChanges ? 'default' : 'reload'));
    }),
  );
}

/** Many hosts answer with the page where a file is missing, as one may be in the middle of a release. */
async function fetchFile(file: string, cache: RequestCache): Promise<Response> {
  const answer = await fetch(file, { cache });
  const isPage = answer.headers.get('content-type')?.startsWith('text/html');
  if (answer.ok && (!isPage || file === page)) return answer;
  // Some of them also say that it never changes.
  if (cache === 'default') return fetchFile(file, 'reload');
  throw new TypeError(`${file} could not be fetched`);
}

/**
 * The version that ran until now stays: another tab may still run on it and open its screens. Those that
 * were fetched but never ran can go, as can all older ones.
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
  // An address that names a file, such as a picture in a tab of its own, is no screen.
  const isScreen = request.mode === 'navigate' && !/\.\w{2,5}$/.test(new URL(request.url).pathname);
  const file = isScreen ? page : request;
  const cache = await caches.open(cacheName);
  return (await cache.match(file)) ?? (await caches.match(file)) ?? fetch(request);
}
