import type { Purchase } from './records.ts';

/** Result of importing a supplier's electronic invoice (NF-e): a draft purchase. */
export interface NfeImportResult {
  purchase: Purchase;
  lines: NfeImportLine[];
  supplier: {
    name: string | null;
    document: string | null;
    /** True: the import created the supplier. */
    created: boolean;
    /** True: the supplier existed already. */
    matched: boolean;
    /** True: the supplier was found by name only. The import added the document (CPF or CNPJ) from the invoice. */
    byName: boolean;
  };
  /** Seller's name on the invoice. Null: the supplier was found or created. */
  supplierSuggestion: { name: string } | null;
  warnings: string[];
  doubles: PossibleDouble[];
}

/** An earlier purchase that may be the same as the imported one. Keeping both would count the debt twice. */
export interface PossibleDouble {
  purchaseId: string;
  purchaseNumber: number;
  /** Explanation for the user, with a suggestion what to do. */
  text: string;
}

export interface NfeImportLine {
  itemId: string;
  nfeItemNumber: number;
  description: string;
  /** Additional text from the supplier, such as the quantity of each size. */
  note: string | null;
  /** Unit as printed on the invoice. `unit` is the unit in the purchase. */
  unitOriginal: string;
  unit: string;
  supplierCode: string | null;
  barcode: string | null;
  /** True: the unit cost is higher than on the invoice, because it includes the taxes IPI or ICMS-ST. */
  includesTaxes: boolean;
  match: { by: 'barcode' | 'supplier_code' | 'name'; confidence: number } | null;
}
