import { randomUUID } from 'node:crypto';
import { normalizeSearch, titleCaseIfAllCaps } from '@torvi/contracts';
import { log } from '../../audit/logRequest.ts';
import type { Call } from '../../server/call.ts';
import { plainSupplier, type StoredSupplier, suppliers } from '../../suppliers/suppliers.ts';
import { invoiceNumberKey, purchases } from '../purchases.ts';
import type { Invoice } from './readInvoice.ts';

export interface FoundSupplier {
  supplier?: StoredSupplier;
  /**
   * How the supplier was found. `name`: by name or an earlier invoice, since the store didn't have the CNPJ or CPF yet.
   */
  by?: 'document' | 'name' | 'registration';
  /** Suppliers without a CNPJ or CPF whose name is similar to the seller's. The user has to choose. */
  likely: StoredSupplier[];
}

/**
 * Finds the seller of an invoice among the store's suppliers. With `mayRegister`, restores a deleted supplier, or
 * registers a new one if no supplier has a similar name.
 */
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

/**
 * Tells whether a supplier without a CNPJ or CPF is the seller: by the same name, by this invoice typed in by hand, or
 * by an earlier invoice from the seller that the store linked to the supplier.
 */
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

/**
 * Tells whether the seller's name has all words of the supplier's: "Três Irmãs" may be "CONFECCOES TRES IRMAS LTDA".
 */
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

/**
 * Returns a name without punctuation, single letters and legal form, such as "LTDA". If nothing is left, as for "J &
 * M", returns the whole name.
 */
const plainName = (name: string) => wordsOf(name).join(' ') || normalizeSearch(name);
