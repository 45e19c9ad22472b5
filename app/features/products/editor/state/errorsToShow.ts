import type { FieldMessages } from '@torvi/contracts';
import { checkProductForm } from '../../form/checkProductForm.ts';
import type { ProductFormValues } from '../../form/productForm.ts';

export type FieldName = keyof ProductFormValues;

/** What has happened to the fields so far. */
export interface FieldHistory {
  /** The fields that the user has been in. */
  left: ReadonlySet<string>;
  /** From the first try to save on, every field tells its faults. */
  wasSubmitted: boolean;
  /** What the server said, until the field is changed. */
  refused: FieldMessages;
}

export const untouched: FieldHistory = { left: new Set(), wasSubmitted: false, refused: {} };

/** Nobody is told of faults in fields that they have not come to yet. */
export function errorsToShow(
  values: ProductFormValues,
  { left, wasSubmitted, refused }: FieldHistory,
): FieldMessages {
  const faults = Object.entries(checkProductForm(values));
  const shown = faults.filter(([path]) => wasSubmitted || left.has(fieldOf(path)));
  return { ...Object.fromEntries(shown), ...refused };
}

/** "options.1.name" → "options". */
export const fieldOf = (path: string) => path.split('.', 1)[0] ?? path;
