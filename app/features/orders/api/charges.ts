import { keepPreviousData, useMutation, useQuery } from '@tanstack/react-query';
import type {
  Charge,
  ChargeStatus,
  OnlinePaymentMethod,
  PagedList,
  PaymentProvider,
  PeriodQuery,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';
import { usePagedQuery } from '#core/query/usePagedQuery.ts';
import type { Confirmed } from '#core/session/useReauth.tsx';
import { chargeKeys } from './keys.ts';

interface ChargeFilter extends PeriodQuery {
  status?: ChargeStatus | undefined;
  method?: OnlinePaymentMethod | undefined;
  provider?: PaymentProvider | undefined;
  orderId?: string | undefined;
  q?: string | undefined;
}

/** Totals of all charges that match the filter, not only of the loaded page. */
export interface ChargeTotals {
  count: number;
  byStatus: Record<ChargeStatus, { count: number }>;
  paidCents: number;
  pendingCents: number;
  feeCents: number;
  netCents: number;
}

interface ChargePage extends PagedList<Charge> {
  totals: ChargeTotals;
}

export function useChargeList(filter: ChargeFilter) {
  return usePagedQuery<Charge, ChargePage>({
    queryKey: chargeKeys.list(filter),
    path: '/payments/charges',
    filters: filter,
    pageSize: 30,
    keepsPrevious: true,
    refetchInterval: 60_000,
  });
}

/** Loads the totals of the charges that match the filter. They include all statuses. */
export function useChargeTotals(filter: Omit<ChargeFilter, 'status'>) {
  return useQuery({
    queryKey: chargeKeys.totals(filter),
    queryFn: ({ signal }) =>
      api.get<ChargePage>('/payments/charges', { ...filter, pageSize: 1 }, { signal }),
    select: ({ totals }) => totals,
    placeholderData: keepPreviousData,
    refetchInterval: 60_000,
  });
}

/** Loads a charge. Without an id, no request is sent. */
export function useCharge(id: string | undefined) {
  return useQuery({
    queryKey: chargeKeys.detail(id ?? ''),
    queryFn: ({ signal }) =>
      api.get<Charge>(apiPath`/payments/charges/${id ?? ''}`, {}, { signal }),
    enabled: Boolean(id),
  });
}

/** Asks the payment provider for the current status of a charge. */
export function useRefreshCharge() {
  return useMutation({
    mutationFn: (id: string) => api.post<Charge>(apiPath`/payments/charges/${id}/refresh`),
    meta: { changes: changedBy.sale },
  });
}

interface RefundRequest {
  id: string;
  reason: string;
  confirmed: Confirmed;
}

/** Refunds a charge through its payment provider. The caller has to show the message in the response. */
export function useRefundCharge() {
  return useExclusiveMutation({
    mutationFn: ({ id, reason, confirmed }: RefundRequest) =>
      confirmed(() =>
        api.post<{ message: string }>(apiPath`/payments/charges/${id}/refund`, {
          reason: reason.trim() || null,
        }),
      ),
    meta: { changes: changedBy.sale },
  });
}
