import { keepPreviousData, skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  CashCloseInput,
  CashMovementInput,
  CashOpenInput,
  CashSession,
  PagedList,
  SeenValues,
} from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { isChangedMeanwhile, valuesNow } from '#core/api/seenValues.ts';
import { apiPath } from '#core/api/url.ts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { financeKeys } from './keys.ts';

const closedPageSize = 10;

/**
 * Loads the open cash session. Null: the cash register is closed. Reloads every 20 seconds, since other devices may use
 * the same register.
 */
export function useCurrentCashSession() {
  return useQuery({
    queryKey: financeKeys.currentCash,
    queryFn: ({ signal }) => api.get<CashSession | null>('/finance/cash/current', {}, { signal }),
    refetchInterval: 20_000,
  });
}

export function useClosedCashSessions(page: number) {
  return useQuery({
    queryKey: financeKeys.closedCash(page),
    queryFn: ({ signal }) =>
      api.get<PagedList<CashSession>>(
        '/finance/cash/sessions',
        { status: 'closed', page, pageSize: closedPageSize },
        { signal },
      ),
    placeholderData: keepPreviousData,
  });
}

export function useCashSession(id: string | undefined) {
  return useQuery({
    queryKey: financeKeys.cashSession(id),
    queryFn: id
      ? ({ signal }) => api.get<CashSession>(apiPath`/finance/cash/sessions/${id}`, {}, { signal })
      : skipToken,
  });
}

/**
 * Options of all cash mutations. Finance data reloads even after a refused request, because the usual reason for a
 * refusal is that another device has changed the cash session.
 */
const drawer = { changes: changedBy.finance, alsoWhenRefused: true } as const;
const openRecord = (session: CashSession) => [financeKeys.currentCash, session] as const;

type OfSession<Input> = Input & { sessionId: string };

interface CashClosing extends OfSession<CashCloseInput> {
  /** Expected cash that was on the screen when the user typed the counted cash. */
  expectedCashCents: number;
}

/**
 * Closes the cash session. A cash sale on another device changes the expected amount, and so the difference that the
 * user saw. But if the counted cash equals what is expected now, there is no difference, whatever the user saw.
 */
function closeDrawer({ expectedCashCents, ...input }: CashClosing): Promise<CashSession> {
  const expected = (cents: number): SeenValues => ({
    '/finance/cash/current': { 'totals.expectedCashCents': cents },
  });
  const close = (seen: SeenValues) => api.post<CashSession>('/finance/cash/close', input, { seen });
  const counted = expected(input.countedCashCents);
  return close(expected(expectedCashCents)).catch((failure: unknown) => {
    const isExact = isChangedMeanwhile(failure) && deepEqual(valuesNow(failure), counted);
    if (isExact) return close(counted);
    throw failure;
  });
}

export function useCashMutations() {
  const cache = useQueryClient();

  return {
    open: useExclusiveMutation({
      mutationFn: (input: CashOpenInput) => api.post<CashSession>('/finance/cash/open', input),
      // The toast is shown here and not by the form: when the response arrives, the page may have removed the form
      // already.
      onSuccess: () =>
        toast.success('Caixa aberto!', {
          description: 'As vendas em dinheiro serão somadas até o fechamento.',
        }),
      meta: { ...drawer, record: openRecord },
    }),
    movement: useExclusiveMutation({
      mutationFn: (input: OfSession<CashMovementInput>) =>
        api.post<CashSession>('/finance/cash/movements', input),
      meta: { ...drawer, record: openRecord },
    }),
    close: useExclusiveMutation({
      mutationFn: closeDrawer,
      // The closed session is cached, because its page opens next.
      onSuccess: (closed) => cache.setQueryData(financeKeys.cashSession(closed.id), closed),
      meta: { ...drawer, record: () => [financeKeys.currentCash, null] as const },
    }),
  };
}
