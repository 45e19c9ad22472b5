import { slugify } from '@torvi/contracts';
import type { StoredStore } from '../stores/stores.ts';
import { plainLetters } from './plainLetters.ts';

interface NamedStore {
  name: string;
  catalog: Pick<StoredStore['catalog'], 'slug'>;
}

/**
 * Returns a unique name for the store, such as "bela-modas", that is valid in file names on every system. Stores may
 * have the same name, but never the same slug. The slug is therefore added, or used alone if it contains the name.
 */
export function storeNameForFile({ name, catalog: { slug } }: NamedStore): string {
  const plainName = slugify(plainLetters(name));
  return slug.includes(plainName) ? slug : `${plainName}_${slug}`;
}
