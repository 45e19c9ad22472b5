/** Stands for the year of a birthday whose year nobody knows. */
export const placeholderBirthYear = 1900;

export interface Customer {
  id: string;
  name: string;
  /** In international form, digits only. */
  phone: string | null;
  email: string | null;
  /** A CPF or CNPJ without its marks. */
  document: string | null;
  /** In the year `placeholderBirthYear` when that was not given. */
  birthDate: string | null;
  notes: string | null;
  zipCode: string | null;
  street: string | null;
  number: string | null;
  complement: string | null;
  district: string | null;
  city: string | null;
  state: string | null;
  tags: string[];
  allowCredit: boolean;
  /** The most the customer may owe; null means no limit. */
  creditLimitCents: number | null;
  marketingConsent: boolean;
  /** Below zero the customer owes the shop. */
  balanceCents: number;
  source: string;
  createdAt: string;
  ordersCount: number;
  totalSpentCents: number;
  lastPurchaseAt: string | null;
}
