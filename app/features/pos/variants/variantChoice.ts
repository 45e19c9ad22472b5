import {
  chargedPriceCents,
  type PosProduct,
  type PosVariant,
  roundQty,
  sumOf,
} from '@torvi/contracts';
import { activeVariants } from './activeVariants.ts';
import { type VariantDimension, variantDimensions } from './variantDimensions.ts';

/** Chosen values, by the index of their option. */
export type VariantChoice = ReadonlyMap<number, string>;

/**
 * Values to choose from. Usually these belong to one option, such as the colour. If the variants have no usable
 * options, the values are the ids of the variants.
 */
export type ChoiceGroup = Omit<VariantDimension, 'kind'> & {
  kind: VariantDimension['kind'] | 'variant';
};

export interface VariantChoices {
  variants: PosVariant[];
  groups: ChoiceGroup[];
  parts: ReadonlyMap<string, readonly string[]>;
}

export function variantChoices(product: PosProduct): VariantChoices {
  const variants = activeVariants(product);
  // Without variants, only the quantity has to be asked for.
  if (variants.length === 0) return { variants, groups: [], parts: new Map() };
  const groups = variantDimensions(product, variants);
  if (groups) {
    return {
      variants,
      groups,
      parts: new Map(variants.map(({ id, values = [] }) => [id, values])),
    };
  }

  const values = variants.map(({ id }) => id);
  return {
    variants,
    groups: [{ index: 0, kind: 'variant', label: 'Variação', values }],
    parts: new Map(values.map((id) => [id, [id]])),
  };
}

export function matchingVariants(
  { variants, parts }: VariantChoices,
  choice: VariantChoice,
): PosVariant[] {
  return variants.filter(({ id }) =>
    [...choice].every(([index, value]) => parts.get(id)?.[index] === value),
  );
}

/** Returns the variant that matches all choices. Undefined: a choice is missing. */
export function chosenVariant(
  choices: VariantChoices,
  choice: VariantChoice,
): PosVariant | undefined {
  const isComplete = choices.groups.every(({ index }) => choice.has(index));
  return isComplete ? matchingVariants(choices, choice)[0] : undefined;
}

/** Preselects a value if there is no alternative: the only value of an option, or the only variant that can be sold. */
export function startingChoice(product: PosProduct, sellsWithoutStock: boolean): VariantChoice {
  const { variants, groups, parts } = variantChoices(product);
  const needsStock = product.manageStock && !sellsWithoutStock;
  const choice = new Map<number, string>();
  for (const { kind, index, values } of groups) {
    if (kind !== 'variant' && values.length === 1) choice.set(index, values[0] ?? '');
  }
  const [left, ...others] = variants.filter(({ stock }) => !needsStock || stock > 0);
  const [group] = groups;
  if (group && groups.length === 1 && left && others.length === 0) {
    choice.set(group.index, parts.get(left.id)?.[group.index] ?? '');
  }
  return choice;
}

/** Adds a choice. Earlier choices are removed if no variant combines them with the new one. */
export function withChosen(
  choices: VariantChoices,
  choice: VariantChoice,
  index: number,
  value: string,
): VariantChoice {
  let next: VariantChoice = new Map([[index, value]]);
  for (const other of choices.groups) {
    const chosen = choice.get(other.index);
    if (other.index === index || chosen === undefined) continue;
    const longer = new Map(next).set(other.index, chosen);
    if (matchingVariants(choices, longer).length > 0) next = longer;
  }
  return next;
}

/** Adds up the stock of variants. A negative stock counts as zero, since the other variants still have their pieces. */
export function totalStock(variants: readonly PosVariant[]): number {
  return roundQty(sumOf(variants, ({ stock }) => Math.max(stock, 0)));
}

/** Returns the prices of the variants in cents, without duplicates. */
export function variantPrices(product: PosProduct, variants: readonly PosVariant[]): number[] {
  return [...new Set(variants.map((variant) => chargedPriceCents(product, variant)))];
}
