import * as v from 'valibot';
import { requiredText } from '../schema/pieces.ts';

/** Someone from whom the shop buys. */
export interface Supplier {
  id: string;
  name: string;
  /** The CPF or CNPJ as it is read. */
  documentFormatted: string | null;
  city: string | null;
  state: string | null;
  isActive: boolean;
}

export const supplierSchema = v.object({
  name: requiredText(120, 'Informe o nome do fornecedor'),
});
