import type { DuplicateDocument, OutputOf, supplierChangeSchema } from '@torvi/contracts';
import { changed } from '../database/collection.ts';
import type { Db } from '../database/database.ts';
import { entries } from '../finance/entries.ts';
import { purchases } from '../purchases/purchases.ts';
import type { Call } from '../server/call.ts';
import { refuse } from '../server/refusal.ts';
import { type StoredSupplier, suppliers } from './suppliers.ts';

/** Saves a new or changed supplier. Fields that weren't sent stay as they are. */
export function saveSupplier(
  call: Call,
  supplier: StoredSupplier,
  { allowDuplicate, ...sent }: OutputOf<typeof supplierChangeSchema>,
): StoredSupplier {
  const isNewDocument = sent.document && sent.document !== supplier.document;
  if (isNewDocument && !allowDuplicate) demandFreeDocument(call, sent.document);
  const saved = suppliers.put(call.db, changed(supplier, sent));
  if (saved.name !== supplier.name) renameIn(call.db, saved);
  return saved;
}

/** Updates the supplier's name in purchases and bills, because lists and searches use it. */
function renameIn(db: Db, { companyId, id: supplierId, name: supplierName }: StoredSupplier) {
  for (const records of [purchases, entries]) {
    for (const { id } of records.find(db, { companyId, supplierId })) {
      records.change(db, id, { supplierName });
    }
  }
}

/**
 * Refuses a CNPJ or CPF that another supplier has, because the user is probably adding the same supplier twice. Not
 * called for requests with `allowDuplicate`, because branches may share a number.
 */
function demandFreeDocument(call: Call, document: string | null | undefined) {
  const same = { companyId: call.storeId, isListed: true, document };
  const duplicates = suppliers.find(call.db, same).map(({ id, name }) => ({ id, name }));
  if (duplicates.length === 0) return;
  const details: DuplicateDocument = { reason: 'DUPLICATE_DOCUMENT', duplicates };
  throw refuse.conflict('Já existe um fornecedor com este CNPJ/CPF.', { ...details });
}
