import { formatTaxId, type Supplier } from '@torvi/contracts';
import { Collection } from '../database/collection.ts';
import { similarText } from '../database/similarText.ts';
import { searchText } from '../database/where.ts';

/** A supplier as it is stored, without the fields that are calculated when it is read. */
export interface StoredSupplier
  extends Omit<Supplier, 'documentFormatted' | 'purchasesCount' | 'lastPurchaseAt'> {
  companyId: string;
}

export const suppliers = new Collection('suppliers', {
  columns: (supplier: StoredSupplier) => ({
    companyId: supplier.companyId,
    isListed: !supplier.deletedAt,
    isActive: supplier.isActive,
    document: supplier.document,
    name: searchText(supplier.name),
    text: searchText(
      supplier.name,
      supplier.legalName,
      supplier.contactName,
      supplier.city,
      supplier.document,
      formatTaxId(supplier.document),
    ),
    similarText: similarText(
      supplier.name,
      supplier.legalName,
      supplier.contactName,
      supplier.city,
      supplier.document,
      supplier.phone,
      supplier.whatsapp,
    ),
  }),
  indexes: [
    ['companyId', 'isListed', 'name', 'text', 'document', 'isActive'],
    ['companyId', 'isListed', 'similarText'],
  ],
});

/** Default values for a supplier of whom only the name is known. */
export const plainSupplier: Omit<StoredSupplier, 'id' | 'companyId' | 'name'> = {
  legalName: null,
  document: null,
  contactName: null,
  whatsapp: null,
  phone: null,
  email: null,
  zipCode: null,
  street: null,
  number: null,
  district: null,
  city: null,
  state: null,
  notes: null,
  isActive: true,
  deletedAt: null,
};
