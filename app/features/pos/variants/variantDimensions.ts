import type { PosVariant } from '@torvi/contracts';
import { colorSwatch } from './colorSwatch.ts';
import { isSizeValue, sortSizes } from './sizes.ts';
import { variantParts } from './variantDisplayName.ts';

export interface VariantDimension {
  /** The place of its value in the name of every variant. */
  index: number;
  kind: 'color' | 'size' | 'other';
  label: string;
  values: string[];
}

interface VariantDimensions {
  dims: VariantDimension[];
  /** The values of each variant, by its id. */
  parts: ReadonlyMap<string, readonly string[]>;
}

const kindOrder = ['color', 'size', 'other'];

interface ReadNames {
  dims: VariantDimension[];
  /** The values in each name. */
  parts: string[][];
}

/** What was read from the names of a product: hundreds of others come in the same sizes and colours. */
const known = new Map<string, ReadNames | undefined>();

/**
 * What there is to choose, read from names such as "Preto / M": colours first, then sizes. Nothing when
 * the names do not tell the variants apart in the same way.
 */
export function variantDimensions(variants: readonly PosVariant[]): VariantDimensions | undefined {
  const names = variants.map(({ name }) => name);
  const key = names.join('\n');
  if (!known.has(key)) known.set(key, readNames(names));
  const read = known.get(key);
  if (!read) return undefined;
  const parts = new Map(variants.map(({ id }, index) => [id, read.parts[index] ?? []]));
  return { dims: read.dims, parts };
}

function readNames(variantNames: readonly string[]): ReadNames | undefined {
  const names = variantNames.map(variantParts);
  const [first = []] = names;
  const distinct = new Set(names.map((name) => name.join('/').toLowerCase()));
  const isRegular = names.every((name) => name.length === first.length);
  if (first.length === 0 || !isRegular || distinct.size < names.length) return;

  const dims = first.map((_, index) => {
    const values = [...new Set(names.map((name) => name[index] ?? ''))];
    return dimensionOf(values, index, first.length);
  });
  dims.sort((a, b) => kindOrder.indexOf(a.kind) - kindOrder.indexOf(b.kind));
  return { dims, parts: names };
}

function dimensionOf(values: string[], index: number, count: number): VariantDimension {
  if (values.every(isSizeValue)) {
    return { index, kind: 'size', label: 'Tamanho', values: sortSizes(values) };
  }
  if (values.filter(colorSwatch).length / values.length >= 0.5) {
    return { index, kind: 'color', label: 'Cor', values };
  }
  return { index, kind: 'other', label: count > 1 ? `Opção ${index + 1}` : 'Opção', values };
}
