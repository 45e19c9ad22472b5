/*
 * Tests the uploader against a plain array in place of a form, with the upload and the deletion on
 * the server mocked. Each mocked upload stays pending until the test completes it by file name,
 * which makes it possible to move, remove or close while a photo is on its way. The size and name
 * helpers for converted photos are tested directly, without decoding an image.
 */
import type { UploadedImage } from '@torvi/contracts';
import { connectToastOutlet } from '@torvi/ui';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { deleteUpload } from '../api/uploads.ts';
import type { ProductFormImage } from '../form/productForm.ts';
import { fittedSize, jpegName } from './downscaleProductImage.ts';
import { photoUploader } from './photoUploader.ts';
import { uploadProductImage } from './uploadProductImage.ts';

vi.mock('../api/uploads.ts', () => ({ deleteUpload: vi.fn() }));
vi.mock('./uploadProductImage.ts', () => ({ uploadProductImage: vi.fn() }));

let photos: ProductFormImage[] = [];
let toasts: string[] = [];
let manager: ReturnType<typeof photoUploader>;
/** Functions that complete a running upload, by file name. */
let underWay: Record<string, () => void> = {};

beforeEach(() => {
  // The uploader reads `photos` through `get` at each call, so a test can also assign a new list
  // after this point.
  [photos, toasts, underWay] = [[], [], {}];
  manager = photoUploader();
  manager.follow({
    get: () => photos,
    set: (images) => {
      photos = images;
    },
  });
  connectToastOutlet({ show: ({ title }) => toasts.push(title), dismiss: () => {} });
  vi.mocked(uploadProductImage).mockImplementation(
    ({ name }) =>
      new Promise((resolve) => {
        // The file name doubles as the id of the uploaded image, so the expected ids below are
        // file names.
        underWay[name] = () => resolve(uploaded(name));
      }),
  );
});
afterEach(() => {
  connectToastOutlet(null);
  vi.resetAllMocks();
});

const uploaded = (id: string): UploadedImage => ({ id, url: `/${id}`, thumbUrl: `/mini-${id}` });
const file = (name: string) => new File(['photo'], name, { type: 'image/jpeg' });
const saved = (id: string): ProductFormImage => ({
  key: id,
  mediaId: id,
  url: `/${id}`,
  status: 'ready',
});
const mediaIds = () => photos.map((photo) => photo.mediaId);
const deleted = () => vi.mocked(deleteUpload).mock.calls.flat();

/** Waits until the upload of a photo has begun, and completes it. */
async function arrive(name: string) {
  // An upload begins in a later microtask, after those before it in the queue, so its entry in
  // `underWay` isn't there right after `addFiles`.
  await vi.waitFor(() => expect(underWay).toHaveProperty(name));
  underWay[name]?.();
}

async function send(...names: string[]) {
  manager.uploader.addFiles(names.map(file));
  // The names must be in the order in which they were added: a photo isn't sent until the one
  // before it has settled, so waiting for a later one first would time out.
  for (const name of names) await arrive(name);
  await vi.waitFor(() => expect(photos.every(({ status }) => status === 'ready')).toBe(true));
}

// The longer side sets the scale: 4,000 × 3,000 is scaled by 0.4 to 1,600 × 1,200. For 5,000 × 1,
// the height would round to 0 and is raised to 1. The last case is already small enough and isn't
// enlarged.
test.each([
  { width: 4_000, height: 3_000, fitted: [1_600, 1_200] },
  { width: 1_000, height: 3_000, fitted: [533, 1_600] },
  { width: 5_000, height: 1, fitted: [1_600, 1] },
  { width: 800, height: 600, fitted: [800, 600] },
])('a photo of $width × $height is sent as $fitted', ({ width, height, fitted }) => {
  expect(fittedSize({ width, height })).toMatchObject({ width: fitted[0], height: fitted[1] });
});

test('a converted photo keeps its name', () => {
  // Just the last extension is replaced, and a name with nothing before it falls back to "foto".
  expect(['IMG.2041.PNG', 'foto', '.png'].map(jpegName)).toEqual([
    'IMG.2041.jpg',
    'foto.jpg',
    'foto.jpg',
  ]);
});

test('only as many photos are taken as there is room for', () => {
  // `Array.from` calls `saved` for each character, which gives eight photos with the ids "1" to
  // "8" and leaves room for two.
  photos = Array.from('12345678', saved);
  manager.uploader.addFiles(['a', 'b', 'c', 'd'].map(file));
  expect(photos.slice(8).map(({ status }) => status)).toEqual(['uploading', 'uploading']);
  manager.uploader.addFiles([file('e')]);
  // The list is full here too, but the file type is checked before the room, hence the third
  // message.
  manager.uploader.addFiles([new File([''], 'notas.txt', { type: 'text/plain' })]);
  expect(toasts).toEqual([
    'O limite é de 10 fotos: adicionamos 2.',
    'O limite é de 10 fotos por produto.',
    'Escolha arquivos de imagem (JPG, PNG ou WebP).',
  ]);
});

test('photos that are moved while they are sent keep their places', async () => {
  manager.uploader.addFiles(['a', 'b', 'c'].map(file));
  manager.uploader.move(photos[2]?.key ?? '', 0);
  // `photos[0]` is now c. Without it two photos remain, so index 3 is out of range and the move is
  // ignored.
  manager.uploader.move(photos[0]?.key ?? '', 3);
  await arrive('a');
  // b and c wait in the queue until a has arrived.
  expect(Object.keys(underWay)).toEqual(['a']);
  for (const name of ['b', 'c']) await arrive(name);
  await vi.waitFor(() => expect(mediaIds()).toEqual(['c', 'a', 'b']));
});

test('a photo that did not arrive can be sent again', async () => {
  // Rejects a single call; the retry gets the pending upload from `beforeEach` again.
  vi.mocked(uploadProductImage).mockRejectedValueOnce(new Error('Sem conexão'));
  manager.uploader.addFiles([file('a')]);
  await vi.waitFor(() =>
    expect(photos[0]).toMatchObject({ status: 'error', error: 'Sem conexão' }),
  );
  manager.uploader.retry(photos[0]?.key ?? '');
  await arrive('a');
  await vi.waitFor(() => expect(photos[0]).toMatchObject({ status: 'ready', error: undefined }));
});

test('a removed photo is taken back from the server, unless a product has it', async () => {
  photos = [saved('old')];
  await send('a');
  manager.uploader.addFiles([file('late')]);
  await vi.waitFor(() => expect(underWay).toHaveProperty('late'));
  // `remove` sets a new array, so this loop still goes over all three original photos.
  for (const { key } of photos) manager.uploader.remove(key);
  expect(photos).toEqual([]);
  // "old" was not uploaded in this session, and "late" has no id yet. Its upload is deleted once
  // it arrives and its key is no longer found.
  expect(deleted()).toEqual(['a']);
  await arrive('late');
  await vi.waitFor(() => expect(deleted()).toEqual(['a', 'late']));
});

test('leaving takes back what was not saved, also what arrives later', async () => {
  await send('a');
  manager.uploader.commit();
  await send('b');
  manager.uploader.addFiles([file('late'), file('never sent')]);
  await vi.waitFor(() => expect(underWay).toHaveProperty('late'));
  manager.close();
  await arrive('late');
  await vi.waitFor(() => expect(deleted()).toEqual(['b', 'late']));
  // Its turn in the queue comes after `close`, so `upload` returns before sending anything.
  expect(underWay).not.toHaveProperty('never sent');
});

test('the photo of a suggestion becomes the cover, and the tenth one gives way', async () => {
  // Nine saved photos and "a" fill the list to its limit of ten.
  photos = Array.from('123456789', saved);
  await send('a');
  manager.uploader.addUploaded(uploaded('cover'));
  // The second call finds the id in the list and changes nothing. The first put the cover in front
  // and pushed "a" off the end, which is deleted because it was not committed.
  manager.uploader.addUploaded(uploaded('cover'));
  expect(mediaIds()).toEqual(['cover', ...'123456789']);
  expect(deleted()).toEqual(['a']);
});
