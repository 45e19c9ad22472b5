import type { Product } from '@torvi/contracts';
import type { ProductFormValues } from '../form/productForm.ts';
import type { PhotoUploader } from '../photos/photoUploader.ts';
import type { ManualMovementKind } from '../shared/movements/manualMovements.ts';
import type { AiField } from './assistant/withSuggestion.ts';
import type { ProductForm } from './state/useProductForm.ts';

/** State and actions of the product form, shared by its two tabs. */
export interface ProductFormContext {
  form: ProductForm;
  values: ProductFormValues;
  isNew: boolean;
  /** Saved product. Undefined: the product is new. */
  product: Product | undefined;
  /** True for users who may view products, but not change them. */
  readOnly: boolean;
  canViewCost: boolean;
  canStock: boolean;
  uploader: PhotoUploader;
  openAddPhoto: () => void;
  categoryName: string | null;
  /** Fields that the AI has filled in since the last save. */
  aiFields: ReadonlySet<AiField>;
  /** Name of a category that the AI suggests and the store doesn't have yet. Null: none. */
  aiCategory: string | null;
  setAiCategory: (name: string | null) => void;
  /** Lets the AI write the description. `pending`: the AI is writing. */
  describe: { run: () => void; pending: boolean };
  /** Opens the sheet for a stock movement. `variantKey`: id of a saved variant, or local key of a new one. */
  openMovement: (type: ManualMovementKind, variantKey?: string) => void;
  /**
   * Each time this number increases, the section "Opcionais" unfolds, for example because one of its fields has an
   * error.
   */
  optionalsKey: number;
}
