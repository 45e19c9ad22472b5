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

  // The app deletes uploads that the user didn't save. Pictures that are in use stay.
  endpoint('DELETE /uploads/:id', { access }, (call) => {
    const { id, isKept } = call.named(media, 'Imagem não encontrada.');
    if (isKept) return;
    removePicture(call.db, id);
  }),
];

/** Saves a picture in two sizes and returns their URLs. The app can delete it until `keepMedia` marks it as used. */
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

/**
 * Deletes all pictures of a store. Yields after each picture, so that the server can answer other requests in between.
 */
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

/** Serves pictures to everyone who has their URL, because customers see them in the catalogue. */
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
