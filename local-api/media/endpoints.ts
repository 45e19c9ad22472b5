import { randomUUID } from 'node:crypto';
import type { UploadedImage } from '@torvi/contracts';
import type { Context } from 'hono';
import { type Db, inTransaction } from '../database/database.ts';
import type { Call } from '../server/call.ts';
import { endpoint, uploadEndpoint } from '../server/endpoint.ts';
import { getFile, putFile, removeFile } from './files.ts';
import { media } from './media.ts';
import { type Picture, readPicture } from './readPicture.ts';

const access = 'products.manage';
const address = '/media/';

export const uploadEndpoints = [
  uploadEndpoint('POST /uploads/images', { access, read: readPicture }, (call) =>
    putPicture(call, call.body),
  ),

  // The app takes back what it did not save. An image that made it into a product stays.
  endpoint('DELETE /uploads/:id', { access }, (call) => {
    const { id, isKept } = call.named(media, 'Imagem não encontrada.');
    if (isKept) return;
    removePicture(call.db, id);
  }),
];

/** Gives a picture its addresses. It may still be taken back until `keepMedia` is told of it. */
export function putPicture(
  { db, storeId: companyId }: Call,
  { fileName, full, thumb }: Picture,
): UploadedImage {
  const id = randomUUID();
  const names = namesOf(id);
  putFile(db, names.full, full);
  putFile(db, names.thumb, thumb);
  const url = address + names.full;
  const thumbUrl = address + names.thumb;
  media.put(db, { id, companyId, fileName, url, thumbUrl, isKept: false });
  return { id, url, thumbUrl };
}

/** All pictures of a store, one by one. */
export function* removePictures(db: Db, companyId: string): Generator<void> {
  for (const { id } of media.find(db, { companyId })) {
    yield inTransaction(db, () => removePicture(db, id));
  }
}

function removePicture(db: Db, id: string) {
  for (const name of Object.values(namesOf(id))) removeFile(db, name);
  media.remove(db, id);
}

const namesOf = (id: string) => ({ full: `${id}.webp`, thumb: `${id}-mini.webp` });

/** Images are open to everyone who has their address: customers see them in the catalogue. */
export function serveImages(db: Db) {
  return (c: Context): Response => {
    const content = getFile(db, c.req.path.slice(address.length));
    if (!content) return c.text('Not Found', 404);
    return c.body(new Uint8Array(content), 200, {
      'content-type': 'image/webp',
      'cache-control': 'public, max-age=31536000, immutable',
      'x-content-type-options': 'nosniff',
    });
  };
}
