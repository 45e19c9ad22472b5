import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

/** An image that was sent in, with the addresses of its two sizes. */
interface StoredMedia {
  id: string;
  companyId: string;
  /** As the file was called on the device. */
  fileName: string;
  url: string;
  thumbUrl: string;
  /** Something shows it, or did: old receipts and orders still point at it. */
  isKept: boolean;
}

export const media = new Collection('media', {
  columns: ({ companyId }: StoredMedia) => ({ companyId }),
  indexes: [['companyId']],
});

/** Of the first picture, which stands for a product in lists. */
export const thumbUrlOf = (db: Db, mediaIds: readonly string[] | undefined): string | null =>
  media.get(db, mediaIds?.[0])?.thumbUrl ?? null;

/** From now on, these are more than uploads that may be taken back. */
export function keepMedia(db: Db, ids: readonly string[]) {
  for (const id of ids) media.change(db, id, { isKept: true });
}
