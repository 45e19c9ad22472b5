import { randomUUID } from 'node:crypto';
import type { UploadedImage } from '@torvi/contracts';
import type { Context } from 'hono';
import type { Db } from '../database/database.ts';
import { endpoint, uploadEndpoint } from '../server/endpoint.ts';
import { getFile, putFile, removeFile } from './files.ts';
import { media } from './media.ts';
import { readPicture } from './readPicture.ts';

const access = 'products.manage';
const address = '/media/';

export const uploadEndpoints = [
  uploadEndpoint('POST /uploads/images', { access, read: readPicture }, (call): UploadedImage => {
    const { db, storeId: companyId } = call;
    const { fileName, full, thumb } = call.body;
    const id = randomUUID();
    const names = namesOf(id);
    putFile(db, names.full, full);
    putFile(db, names.thumb, thumb);
    const url = address + names.full;
    const thumbUrl = address + names.thumb;
    media.put(db, { id, companyId, fileName, url, thumbUrl, isKept: false });
    return { id, url, thumbUrl };
  }),

  // The app takes back what it did not save. An image that made it into a product stays.
  endpoint('DELETE /uploads/:id', { access }, (call) => {
    const { id, isKept } = call.named(media, 'Imagem não encontrada.');
    if (isKept) return;
    for (const name of Object.values(namesOf(id))) removeFile(call.db, name);
    media.remove(call.db, id);
  }),
];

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
