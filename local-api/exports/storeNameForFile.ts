import { slugify } from '@torvi/contracts';
import type { StoredStore } from '../stores/stores.ts';
import { plainLetters } from './plainLetters.ts';

interface NamedStore {
  name: string;
  catalog: Pick<StoredStore['catalog'], 'slug'>;
}

/**
 * "bela-modas", in letters that every system takes. Stores may share their name, but never the address of their
 * catalogue: that one says the name already, or follows it.
 */
export function storeNameForFile({ name, catalog: { slug } }: NamedStore): string {
  const plainName = slugify(plainLetters(name));
  return slug.includes(plainName) ? slug : `${plainName}_${slug}`;
}
