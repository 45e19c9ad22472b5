import { keepPreviousData, useQuery } from '@tanstack/react-query';
import type {
  CashflowProjection,
  DreQuery,
  DreReport,
  MonthKey,
  XrayReport,
} from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { financeKeys } from './keys.ts';

/** The last period stays on screen until the next one is here. */
export function useDre(params: DreQuery) {
  return useQuery({
    queryKey: financeKeys.dre(params),
    queryFn: ({ signal }) => api.get<DreReport>('/finance/dre', params, { signal }),
    placeholderData: keepPreviousData,
  });
}

/** The last horizon stays on screen until the next one is here. */
export function useCashflow(days: string) {
  return useQuery({
    queryKey: financeKeys.cashflow(days),
    queryFn: ({ signal }) => api.get<CashflowProjection>('/finance/cashflow', { days }, { signal }),
    placeholderData: keepPreviousData,
  });
}

/** The last month stays on screen until the next one is here. */
export function useXray(month: MonthKey) {
  return useQuery({
    queryKey: financeKeys.xray(month),
    queryFn: ({ signal }) => api.get<XrayReport>('/finance/xray', { month }, { signal }),
    placeholderData: keepPreviousData,
  });
}
