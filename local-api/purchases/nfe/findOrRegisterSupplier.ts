import { randomUUID } from 'node:crypto';
import { normalizeSearch, titleCaseIfAllCaps } from '@torvi/contracts';
import { log } from '../../audit/logRequest.ts';
import type { Call } from '../../server/call.ts';
import { plainSupplier, type StoredSupplier, suppliers } from '../../suppliers/suppliers.ts';
import { invoiceNumberKey, purchases } from '../purchases.ts';
import type { Invoice } from './readInvoice.ts';

export interface FoundSupplier {
  supplier?: StoredSupplier;
  /** `name`: it had no document until now. */
  by?: 'document' | 'name' | 'registration';
  /** Without a document, and with a name that may mean the seller. */
  likely: StoredSupplier[];
}

/** The seller among the shop's suppliers. One that nobody resembles is registered, if that is wanted. */
export function findOrRegisterSupplier(
  call: Call,
  invoice: Invoice,
  { mayRegister }: { mayRegister: boolean },
): FoundSupplier {
  const { db, storeId: companyId } = call;
  const { document, ...seller } = invoice.seller;
  if (!document) return { likely: [] };
  const known = suppliers.first(db, { companyId, isListed: true, document });
  if (known) return { supplier: known, by: 'document', likely: [] };

  const deleted = mayRegister && suppliers.first(db, { companyId, isListed: false, document });
  if (deleted) {
    log(call, 'supplier.restored', { of: deleted });
    const supplier = suppliers.change(db, deleted.id, { deletedAt: null });
    return { supplier, by: 'document', likely: [] };
  }

  const unnumbered = suppliers.find(db, { companyId, isListed: true, document: null });
  const likely = unnumbered.filter((supplier) => isAlike(supplier, seller));
  const [same, ...others] = unnumbered.filter((supplier) => isSeller(call, supplier, invoice));
  if (same && others.length === 0) {
    log(call, 'supplier.updated', { of: same });
    return { supplier: suppliers.change(db, same.id, { document }), by: 'name', likely: [] };
  }
  if (likely.length > 0 || !mayRegister) return { likely };

  const supplier = suppliers.put(db, {
    ...plainSupplier,
    ...seller,
    name: titleCaseIfAllCaps(seller.name),
    document,
    id: randomUUID(),
    companyId,
  });
  log(call, 'supplier.created', { of: supplier });
  return { supplier, by: 'registration', likely };
}

type Named = Pick<StoredSupplier, 'name' | 'legalName'>;

/** By its whole name, by this very invoice typed by hand, or by an earlier one that the shop took for its own. */
function isSeller(call: Call, supplier: StoredSupplier, { seller, number }: Invoice): boolean {
  const names = namesOf(seller).map(plainName);
  if (
    namesOf(supplier)
      .map(plainName)
      .some((name) => names.includes(name))
  )
    return true;
  const bought = purchases.find(call.db, {
    companyId: call.storeId,
    supplierId: supplier.id,
    status: { not: 'canceled' },
  });
  return bought.some(({ status, invoiceKey, invoiceNumber }) =>
    invoiceKey
      ? status !== 'draft' && invoiceKey.slice(6, 20) === seller.document
      : isAlike(supplier, seller) &&
        invoiceNumber !== null &&
        invoiceNumberKey(invoiceNumber) === invoiceNumberKey(number),
  );
}

/** "Três Irmãs" may be "CONFECCOES TRES IRMAS LTDA". */
function isAlike(supplier: Named, seller: Named): boolean {
  const words = namesOf(seller).flatMap(wordsOf);
  return namesOf(supplier).some((name) => {
    const own = wordsOf(name);
    return own.length > 0 && own.every((word) => words.includes(word));
  });
}

const namesOf = ({ name, legalName }: Named) => [name, legalName].filter((each) => each !== null);

const legalForms = new Set('ltda me epp mei eireli sa'.split(' '));

const wordsOf = (name: string) =>
  (normalizeSearch(name).match(/[a-z\d]{2,}/g) ?? []).filter((word) => !legalForms.has(word));

/** "J & M" has no words to go by. */
const plainName = (name: string) => wordsOf(name).join(' ') || normalizeSearch(name);
