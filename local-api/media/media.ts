import { Collection } from '../database/collection.ts';
import type { Db } from '../database/database.ts';

interface StoredMedia {
  id: string;
  companyId: string;
  fileName: string;
  url: string;
  thumbUrl: string;
  /**
   * Whether the image is or was in use. Such images are never deleted as unsaved, because old receipts and orders show
   * them.
   */
  isKept: boolean;
}

export const media = new Collection('media', {
  columns: ({ companyId }: StoredMedia) => ({ companyId }),
  indexes: [['companyId']],
});

/**
 * Returns the URL of the first picture's small size, which represents a product in lists. Null: there is no picture.
 */
export const thumbUrlOf = (db: Db, mediaIds: readonly string[] | undefined): string | null =>
  media.get(db, mediaIds?.[0])?.thumbUrl ?? null;

/** Marks images as used, so that the app can no longer delete them as unsaved uploads. */
export function keepMedia(db: Db, ids: readonly string[]) {
  for (const id of ids) media.change(db, id, { isKept: true });
}
