import {
  type Customer,
  type CustomerBirthday,
  type CustomerListFilter,
  type CustomerListSort,
  digitsOnly,
  formatPhone,
} from '@torvi/contracts';
import { paths } from '#core/navigation/paths.ts';

export const customerFilters: readonly { value: CustomerListFilter; label: string }[] = [
  { value: 'all', label: 'Todos' },
  { value: 'debtors', label: 'Devendo (fiado)' },
  { value: 'with_credit', label: 'Com crédito' },
  { value: 'birthdays_month', label: 'Aniversariantes do mês' },
  { value: 'inactive_60d', label: 'Sem comprar há 60 dias' },
];

export const customerSorts: readonly { value: CustomerListSort; label: string }[] = [
  { value: 'name', label: 'Nome (A-Z)' },
  { value: 'recent', label: 'Cadastrados recentemente' },
  { value: 'top_spent', label: 'Quem mais comprou' },
  { value: 'balance_asc', label: 'Maior dívida' },
  { value: 'last_purchase', label: 'Compra mais recente' },
];

/** An order that the address does not name is the one that suits its filter. */
export function readCustomerFilters(params: URLSearchParams) {
  const filter =
    customerFilters.find(({ value }) => value === params.get('filtro'))?.value ?? 'all';
  const usualSort: CustomerListSort = filter === 'debtors' ? 'balance_asc' : 'name';
  const sort = customerSorts.find(({ value }) => value === params.get('ordem'))?.value;
  return { filter, sort: sort ?? usualSort };
}

/** Birthdays come whole, so that they are searched here. */
export function isFound({ name, phone }: CustomerBirthday, search: string): boolean {
  const digits = digitsOnly(search);
  const isNamed = name.toLowerCase().includes(search.toLowerCase());
  return isNamed || (digits !== '' && digitsOnly(phone).includes(digits));
}

export const contactLine = ({ phone, email }: Pick<Customer, 'phone' | 'email'>) =>
  phone ? formatPhone(phone) : (email ?? 'Sem telefone');

/** A new customer starts with what was looked for: her name, or her number. */
export function registerPath(search: string): string {
  const isPhone = /^\d[\d\s()-]*$/.test(search);
  return `${paths.newCustomer}?${isPhone ? 'telefone' : 'nome'}=${encodeURIComponent(search)}`;
}
