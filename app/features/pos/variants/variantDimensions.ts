import {
  compareSizes,
  isColorOption,
  isSizeOption,
  type PosProduct,
  type PosVariant,
} from '@torvi/contracts';

export interface VariantDimension {
  /** Position of this option's value in the `values` of every variant. */
  index: number;
  kind: 'color' | 'size' | 'other';
  /** Name of the option, as the store entered it. */
  label: string;
  values: string[];
}

const kindOrder = ['color', 'size', 'other'];

/**
 * Returns the options that the user has to choose from: colours first, then sizes. Undefined: two variants have the
 * same values, or the product list was saved by an older version of the app, without options.
 */
export function variantDimensions(
  { optionNames = [] }: PosProduct,
  variants: readonly PosVariant[],
): VariantDimension[] | undefined {
  const chosen = variants.map(({ values = [] }) => values);
  const isWhole = chosen.every(({ length }) => length === optionNames.length);
  const distinct = new Set(chosen.map((values) => values.join('\n')));
  if (optionNames.length === 0 || !isWhole || distinct.size < variants.length) return undefined;

  const dimensions = optionNames.map((label, index): VariantDimension => {
    const values = [...new Set(chosen.map((each) => each[index] ?? ''))];
    if (isColorOption(label)) return { index, kind: 'color', label, values };
    return isSizeOption(label, values)
      ? { index, kind: 'size', label, values: values.sort(compareSizes) }
      : { index, kind: 'other', label, values };
  });
  return dimensions.sort((a, b) => kindOrder.indexOf(a.kind) - kindOrder.indexOf(b.kind));
}
