import { keepPreviousData, skipToken, useQuery, useQueryClient } from '@tanstack/react-query';
import type {
  CashCloseInput,
  CashMovementInput,
  CashOpenInput,
  CashSession,
  PagedList,
} from '@torvi/contracts';
import { toast } from '@torvi/ui';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { financeKeys } from './keys.ts';

const closedPageSize = 10;

/** The open drawer, or null. Other devices work on it too. */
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

/** What is refused was done on another device: the drawer on screen is not the one of now. */
const drawer = { changes: changedBy.finance, alsoWhenRefused: true } as const;
const openRecord = (session: CashSession) => [financeKeys.currentCash, session] as const;

type OfSession<Input> = Input & { sessionId: string };

export function useCashMutations() {
  const cache = useQueryClient();

  return {
    open: useExclusiveMutation({
      mutationFn: (input: CashOpenInput) => api.post<CashSession>('/finance/cash/open', input),
      // The open drawer may be on screen before the answer is, and the form that asked gone.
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
      mutationFn: (input: OfSession<CashCloseInput>) =>
        api.post<CashSession>('/finance/cash/close', input),
      // Its own page opens next.
      onSuccess: (closed) => cache.setQueryData(financeKeys.cashSession(closed.id), closed),
      meta: { ...drawer, record: () => [financeKeys.currentCash, null] as const },
    }),
  };
}
