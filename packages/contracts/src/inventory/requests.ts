import * as v from 'valibot';
import { pageQuery } from '../schema/lists.ts';
import {
  choice,
  idField,
  maxCodeLength,
  maxCommentLength,
  maxQuantity,
  optionalText,
  queryInteger,
  requiredText,
  searchText,
  withDefault,
} from '../schema/pieces.ts';
import { inventoryCountStatuses, inventoryScopes } from './records.ts';

/** Maximum number of products to choose for a stock count, and of lines in one request. */
const inventoryMaxItems = 5_000;

export const maxCountNameLength = 80;
const nameField = requiredText(maxCountNameLength, 'Dê um nome para a contagem');

export const inventoryCountSchema = v.pipe(
  v.object({
    name: nameField,
    scope: withDefault(choice(inventoryScopes), 'all'),
    categoryIds: v.optional(v.pipe(v.array(idField), v.maxLength(200)), []),
    productIds: v.optional(v.pipe(v.array(idField), v.maxLength(inventoryMaxItems)), []),
    notes: optionalText(maxCommentLength),
  }),
  v.forward(
    v.check(
      ({ scope, categoryIds }) => scope !== 'categories' || categoryIds.length > 0,
      'Escolha ao menos uma categoria.',
    ),
    ['categoryIds'],
  ),
  v.forward(
    v.check(
      ({ scope, productIds }) => scope !== 'products' || productIds.length > 0,
      'Escolha ao menos um produto.',
    ),
    ['productIds'],
  ),
);
export type InventoryCountCreateRequest = v.InferInput<typeof inventoryCountSchema>;

/** Body of a change to a stock count. Absent fields keep their stored value. */
export const inventoryCountChangeSchema = v.partial(
  v.object({ name: nameField, notes: optionalText(maxCommentLength) }),
);

export const inventoryListQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, 100, 30),
  status: v.optional(choice(inventoryCountStatuses)),
});

/** Filters for the lines of a stock count. `diff`: the counted quantity differs from the expected one. */
const inventoryItemsFilters = ['all', 'pending', 'counted', 'diff'] as const;
export type InventoryItemsFilter = (typeof inventoryItemsFilters)[number];

/**
 * Highest number of lines in one response, and of typed quantities that the app sends at once. Not above
 * `maxSeenValues`, because a write can name all of these lines.
 */
export const maxCountLinesPerPage = 500;

export const inventoryItemsQuerySchema = v.object({
  ...pageQuery,
  pageSize: queryInteger(1, maxCountLinesPerPage, 100),
  filter: withDefault(choice(inventoryItemsFilters), 'all'),
  q: searchText,
  /** Ids of the only lines to return, separated by commas. */
  itemId: v.optional(
    v.pipe(
      v.string(),
      v.transform((ids) => ids.split(',')),
      v.array(idField),
      v.maxLength(maxCountLinesPerPage),
    ),
  ),
});

export const inventoryItemsChangeSchema = v.object({
  items: v.pipe(
    v.array(
      v.object({
        itemId: idField,
        /** Counted quantity. Null: removes the entered quantity, so the line is uncounted again. */
        countedQty: v.nullable(
          v.pipe(
            v.number(),
            v.minValue(0, 'A quantidade contada não pode ser negativa'),
            v.maxValue(maxQuantity),
          ),
        ),
      }),
    ),
    v.minLength(1),
    v.maxLength(inventoryMaxItems),
  ),
});
export type InventoryItemsUpdateRequest = v.InferInput<typeof inventoryItemsChangeSchema>;

export const inventoryScanSchema = v.pipe(
  v.object({
    barcode: v.optional(requiredText(maxCodeLength, 'Leia ou digite o código')),
    /** Id of the line to change, used instead of a barcode when the user adds pieces on screen. */
    itemId: v.optional(idField),
    /** Number of pieces to add. Negative: pieces to take off again. */
    qty: v.optional(
      v.pipe(
        v.number(),
        v.minValue(-1_000),
        v.maxValue(1_000),
        v.check((qty) => qty !== 0, 'Informe a quantidade'),
      ),
      1,
    ),
  }),
  v.forward(
    v.check(
      ({ barcode, itemId }) => barcode !== undefined || itemId !== undefined,
      'Leia ou digite o código',
    ),
    ['barcode'],
  ),
);
export type InventoryScanRequest = v.InferInput<typeof inventoryScanSchema>;
