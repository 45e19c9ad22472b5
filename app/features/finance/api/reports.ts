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

/** Loads the income statement (DRE). While another period loads, the previous one stays visible. */
export function useDre(params: DreQuery) {
  return useQuery({
    queryKey: financeKeys.dre(params),
    queryFn: ({ signal }) => api.get<DreReport>('/finance/dre', params, { signal }),
    placeholderData: keepPreviousData,
  });
}

/** Loads the cash flow forecast. While another number of days loads, the previous forecast stays visible. */
export function useCashflow(days: string) {
  return useQuery({
    queryKey: financeKeys.cashflow(days),
    queryFn: ({ signal }) => api.get<CashflowProjection>('/finance/cashflow', { days }, { signal }),
    placeholderData: keepPreviousData,
  });
}

/** Loads the monthly financial overview. While another month loads, the previous one stays visible. */
export function useXray(month: MonthKey) {
  return useQuery({
    queryKey: financeKeys.xray(month),
    queryFn: ({ signal }) => api.get<XrayReport>('/finance/xray', { month }, { signal }),
    placeholderData: keepPreviousData,
  });
}
