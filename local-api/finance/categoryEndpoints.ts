import { randomUUID } from 'node:crypto';
import {
  type DreGroup,
  dreGroupsByType,
  type EntryType,
  type FinanceCategory,
  financeCategoryChangeSchema,
  financeCategorySchema,
  usualDreGroups,
} from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Call } from '../server/call.ts';
import { endpoint } from '../server/endpoint.ts';
import { refuse } from '../server/refusal.ts';
import { ensureCategories, financeCategories, type StoredCategory } from './categories.ts';
import { entries } from './entries.ts';
import { forgetInRecurrences } from './recurrences/recurrences.ts';

const access = 'finance.manage';

export const financeCategoryEndpoints = [
  endpoint('GET /finance/categories', { access: 'finance.view' }, (call) =>
    ensureCategories(call.db, call.storeId).map(categoryRecord),
  ),

  endpoint('POST /finance/categories', { access, body: financeCategorySchema }, (call) => {
    const { type, dreGroup = usualDreGroups[type], ...sent } = call.body;
    demandGroup(type, dreGroup);
    // Adds missing built-in categories first, so that they are listed before the new one.
    ensureCategories(call.db, call.storeId);
    return categoryRecord(
      financeCategories.put(call.db, {
        ...sent,
        type,
        dreGroup,
        id: randomUUID(),
        companyId: call.storeId,
        builtIn: null,
      }),
    );
  }),

  endpoint(
    'PATCH /finance/categories/:id',
    { access, body: financeCategoryChangeSchema },
    (call) => {
      const category = open(call);
      const next = changed(category, call.body);
      demandGroup(next.type, next.dreGroup);
      return categoryRecord(financeCategories.put(call.db, next));
    },
  ),

  endpoint('DELETE /finance/categories/:id', { access }, (call) => {
    const category = open(call);
    const { id, companyId, builtIn } = category;
    if (builtIn) throw refuse.unprocessable('Esta categoria é padrão e não pode ser excluída.');
    for (const entry of entries.find(call.db, { companyId, categoryId: id })) {
      entries.put(call.db, { ...entry, categoryId: null });
    }
    forgetInRecurrences(call.db, 'categoryId', category);
    financeCategories.remove(call.db, id);
  }),
];

const open = (call: Call) => call.named(financeCategories, 'Categoria não encontrada.');

function categoryRecord({ companyId, builtIn, ...category }: StoredCategory): FinanceCategory {
  return {
    ...category,
    isSystem: builtIn !== null,
    ...(builtIn === 'earlierSales' && { isForEarlierSales: true }),
  };
}

function demandGroup(type: EntryType, group: DreGroup | null) {
  if (group === null || dreGroupsByType[type].includes(group)) return;
  throw refuse.fields({ dreGroup: 'Esta linha do DRE não serve para este tipo de categoria.' });
}
