/*
 * Translates an AI suggestion into a partial set of form values without touching the form itself.
 * Each part of the suggestion is handled separately: if it holds something usable, the change is
 * added and its field is marked, and otherwise the form keeps what it has. Texts for tags and
 * options are trimmed, shortened and freed of duplicates on the way.
 */
import {
  maxOptionNameLength,
  maxOptions,
  optionValueLimits,
  type ProductCategory,
  type ProductSuggestion,
  tagLimits,
} from '@torvi/contracts';
import { mergeOption } from '../../form/options.ts';
import type { ProductFormOption, ProductFormValues } from '../../form/productForm.ts';
import { variantsAfterChange } from '../../form/variantGrid.ts';

export type AiField = 'name' | 'description' | 'category' | 'tags' | 'variants';

interface AppliedSuggestion {
  changes: Partial<ProductFormValues>;
  /** Fields that the AI has filled in. The form marks them. */
  fields: ReadonlySet<AiField>;
  /** Name of a suggested category that the store doesn't have yet. Null: none. */
  newCategory: string | null;
}

/**
 * Returns the form changes that result from an AI suggestion. Suggested variants are ignored if the product already has
 * options.
 */
export function withSuggestion(
  values: ProductFormValues,
  {
    name,
    description,
    categoryId,
    categoryName,
    tags = [],
    variantOptions = [],
  }: ProductSuggestion,
  categories: readonly ProductCategory[],
): AppliedSuggestion {
  // Set even if the suggestion turns out to contain nothing usable.
  const changes: Partial<ProductFormValues> = { aiGenerated: true };
  const fields = new Set<AiField>();

  if (name) {
    changes.name = name;
    fields.add('name');
  }
  if (description) {
    changes.description = description;
    fields.add('description');
  }

  const isNamed = (each: ProductCategory) =>
    each.name.toLowerCase() === categoryName?.trim().toLowerCase();
  // An id wins over a name. Without one, the name is compared regardless of case and outer spaces,
  // so " leggings " finds "Leggings".
  const category = categoryId ?? categories.find(isNamed)?.id;
  if (category) {
    changes.categoryId = category;
    fields.add('category');
  }

  if (tags.length > 0) {
    const suggested = tags.map((tag) => tag.trim().toLowerCase().slice(0, tagLimits.maxLength));
    // The user's tags go in first, so they keep their place and the cut to tagLimits.max drops
    // suggested tags before them. Tags that are blank after trimming are filtered out.
    const all = new Set([...values.tags, ...suggested.filter(Boolean)]);
    changes.tags = [...all].slice(0, tagLimits.max);
    fields.add('tags');
  }

  const options = values.options.length === 0 ? suggestedOptions(variantOptions) : [];
  if (options.length > 0) {
    changes.options = options;
    // The initial stock is passed along so that it isn't lost when the product gets variants. With
    // a stock of 12 and sizes P and M, P gets 12 and M gets 0.
    changes.variants = [...variantsAfterChange(values, options, values.initialStock)];
    fields.add('variants');
  }

  // A name is only reported when no category was found. An empty name becomes null.
  return { changes, fields, newCategory: (!category && categoryName) || null };
}

function suggestedOptions(suggested: NonNullable<ProductSuggestion['variantOptions']>) {
  const { max, maxLength } = optionValueLimits;
  let options: ProductFormOption[] = [];
  for (const { name, values } of suggested.slice(0, maxOptions)) {
    const texts = values.map((value) => value.trim().slice(0, maxLength)).filter(Boolean);
    const keys = texts.map((text) => text.toLowerCase());
    // Keeps a text only at the first position of its lowercase key. For P, p, M the keys p, p, m
    // are first found at 0, 0 and 2, so P and M stay. The limit is applied afterwards, so
    // duplicates don't use up places.
    const distinct = texts.filter((_, at) => keys.indexOf(keys[at] ?? '') === at).slice(0, max);
    if (distinct.length > 0) {
      // If the merge gives no result, the options collected so far are kept and the loop goes on.
      options =
        mergeOption(options, name.trim().slice(0, maxOptionNameLength), distinct) ?? options;
    }
  }
  return options;
}
