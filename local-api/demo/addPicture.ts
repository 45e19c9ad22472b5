import { randomUUID } from 'node:crypto';
import type { Db } from '../database/database.ts';
import { media } from '../media/media.ts';

/** Saves a drawing from `pictures` as if the store had uploaded it. */
export function addPicture(db: Db, companyId: string, picture: string) {
  const fileName = `${picture}.svg`;
  const url = `/media/demo/${fileName}`;
  return media.put(db, { id: randomUUID(), companyId, fileName, url, thumbUrl: url, isKept: true });
}
