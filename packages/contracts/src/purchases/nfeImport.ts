import type { Purchase } from './records.ts';

/** The draft that was made out of a supplier's electronic invoice. */
export interface NfeImportResult {
  purchase: Purchase;
  lines: NfeImportLine[];
  supplier: {
    name: string | null;
    document: string | null;
    /** Registered with this invoice. */
    created: boolean;
    /** Known before. */
    matched: boolean;
    /** Known by name alone: now it has the document of the invoice. */
    byName: boolean;
  };
  /** The seller as the invoice calls it, when none was found or registered. */
  supplierSuggestion: { name: string } | null;
  warnings: string[];
  doubles: PossibleDouble[];
}

/** A purchase that may be the imported one: then both are owed. */
export interface PossibleDouble {
  purchaseId: string;
  purchaseNumber: number;
  /** Why, and what to do then. */
  text: string;
}

/** How a line of the invoice became one of the purchase. */
export interface NfeImportLine {
  itemId: string;
  /** Its place on the invoice. */
  nfeItemNumber: number;
  description: string;
  /** What the supplier adds to it, such as how many there are of each size. */
  note: string | null;
  /** As the invoice writes it, and what the shop calls it. */
  unitOriginal: string;
  unit: string;
  supplierCode: string | null;
  barcode: string | null;
  /** Its price is higher than the one on the invoice, which adds IPI or ICMS-ST to it. */
  includesTaxes: boolean;
  match: { by: 'barcode' | 'supplier_code' | 'name'; confidence: number } | null;
}
