import { useQuery } from '@tanstack/react-query';
import { type Customer, nationalDigits, normalizeWhatsapp, type PagedList } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { customerKeys } from '../api/keys.ts';

const shortest = 10;

/** The customer who has a typed number already, if it is not the one being edited. */
export function useDuplicatePhone(digits: string, customer: Customer | undefined) {
  const isOwn = digits === nationalDigits(customer?.phone);
  const { data } = useQuery({
    queryKey: customerKeys.phoneCheck(digits),
    queryFn: ({ signal }) =>
      api.get<PagedList<Customer>>('/customers', { q: digits, pageSize: 5 }, { signal }),
    enabled: digits.length >= shortest && !isOwn,
    staleTime: 30_000,
  });
  if (isOwn || digits.length < shortest) return undefined;
  return data?.items.find(
    ({ id, phone }) => id !== customer?.id && phone === normalizeWhatsapp(digits),
  );
}
