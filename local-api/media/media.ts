import { Collection } from '../database/collection.ts';

/** An image that was sent in, with the addresses of its two sizes. */
export interface StoredMedia {
  id: string;
  companyId: string;
  url: string;
  thumbUrl: string;
}

export const media = new Collection<StoredMedia>('media', { store: (each) => each.companyId });
