import type { Product } from '@torvi/contracts';
import type { ProductFormValues } from '../form/productForm.ts';
import type { PhotoUploader } from '../photos/photoUploader.ts';
import type { ManualMovementKind } from '../shared/movements/manualMovements.ts';
import type { AiField } from './assistant/withSuggestion.ts';
import type { ProductForm } from './state/useProductForm.ts';

/** What both tabs of the product form are given. They keep no record of their own. */
export interface ProductFormContext {
  form: ProductForm;
  values: ProductFormValues;
  isNew: boolean;
  /** The saved product. */
  product: Product | undefined;
  /** For members who may look at products, but not change them. */
  readOnly: boolean;
  canViewCost: boolean;
  canStock: boolean;
  uploader: PhotoUploader;
  openAddPhoto: () => void;
  categoryName: string | null;
  /** What the AI has filled in, and nobody has saved yet. */
  aiFields: ReadonlySet<AiField>;
  /** A category that the AI proposes and the shop does not have. */
  aiCategory: string | null;
  setAiCategory: (name: string | null) => void;
  /** The description that the AI writes. */
  describe: { run: () => void; pending: boolean };
  /** `variantKey` is the id of a saved variant, or the local key of a new one. */
  openMovement: (type: ManualMovementKind, variantKey?: string) => void;
  /** Grows whenever the sections that fold must open where there is something to see. */
  optionalsKey: number;
}
