/*
 * Looks up the typed phone among the customers and returns a match. The up to five hits of the
 * search are only candidates: one counts if its phoneKey equals that of the typed digits and it
 * isn't the customer being edited.
 */
import { useQuery } from '@tanstack/react-query';
import { type Customer, isForeignPhone, type PagedList, phoneKey } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { customerKeys } from '../api/keys.ts';

const shortest = 10;

/** Searches for another customer with the typed phone number, once the number is complete. */
export function useDuplicatePhone(digits: string, customer: Customer | undefined) {
  // The customer's own number, unchanged, needs no request.
  const isAsked =
    digits.length >= shortest &&
    !isForeignPhone(digits) &&
    phoneKey(digits) !== phoneKey(customer?.phone);
  const { data } = useQuery({
    queryKey: customerKeys.phoneCheck(digits),
    queryFn: ({ signal }) =>
      api.get<PagedList<Customer>>('/customers', { q: digits, pageSize: 5 }, { signal }),
    enabled: isAsked,
    staleTime: 30_000,
  });
  // A disabled query still returns data cached for the same key, so the result has to be ignored
  // here as well.
  if (!isAsked) return undefined;
  return data?.items.find(
    ({ id, phone }) => id !== customer?.id && phoneKey(phone) === phoneKey(digits),
  );
}
