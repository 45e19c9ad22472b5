/*
 * Holds the choices for narrowing and ordering the customer list, and turns URL parameters into
 * one of each. The two arrays are both the labelled options and the list of accepted values, so a
 * value absent from them counts as unknown when the URL is read.
 */
import {
  type Customer,
  type CustomerListFilter,
  type CustomerListSort,
  formatPhone,
} from '@torvi/contracts';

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

/** Reads filter and sort order from the URL. Without a valid order, the filter's default applies. */
export function readCustomerFilters(params: URLSearchParams) {
  // An absent or misspelt `filtro` matches no entry and becomes `all`.
  const filter =
    customerFilters.find(({ value }) => value === params.get('filtro'))?.value ?? 'all';
  const usualSort: CustomerListSort = filter === 'debtors' ? 'balance_asc' : 'name';
  const sort = customerSorts.find(({ value }) => value === params.get('ordem'))?.value;
  return { filter, sort: sort ?? usualSort };
}

/**
 * The phone takes precedence, and the email appears only for a customer without one.
 */
export const contactLine = ({ phone, email }: Pick<Customer, 'phone' | 'email'>) =>
  phone ? formatPhone(phone) : (email ?? 'Sem telefone');
