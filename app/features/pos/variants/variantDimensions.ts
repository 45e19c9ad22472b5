import {
  compareSizes,
  isColorOption,
  isSizeOption,
  type PosProduct,
  type PosVariant,
} from '@torvi/contracts';

export interface VariantDimension {
  /** The place of its value in the `values` of every variant. */
  index: number;
  kind: 'color' | 'size' | 'other';
  /** As the shop calls it. */
  label: string;
  values: string[];
}

const kindOrder = ['color', 'size', 'other'];

/**
 * What there is to choose: colours first, then sizes. Nothing where it doesn't tell the variants apart, and in a
 * list that the device has kept since it held no options.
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
