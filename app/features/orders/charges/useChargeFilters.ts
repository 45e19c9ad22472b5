import {
  type ChargeStatus,
  maxChargeSearchLength,
  type OnlinePaymentMethod,
  onlineMethods,
  type PaymentProvider,
  paymentProviders,
  periodToQuery,
} from '@torvi/contracts';
import { useSearchParamState } from '#core/navigation/useSearchParamState.ts';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { usePeriodParam } from '#core/period/usePeriodParam.ts';

export const chargeTabs = {
  all: 'Todas',
  paid: 'Pagas',
  pending: 'Aguardando',
  refunded: 'Estornadas',
  expired: 'Expiradas',
  failed: 'Recusadas',
  canceled: 'Canceladas',
} as const satisfies Record<ChargeStatus | 'all', string>;

type ChargeTab = keyof typeof chargeTabs;
export const chargeTabNames = Object.keys(chargeTabs) as readonly ChargeTab[];

export type ChargeFilters = ReturnType<typeof useChargeFilters>;

export function useChargeFilters() {
  const [period, setPeriod] = usePeriodParam();
  const [tab, setTab] = useSearchParamState<ChargeTab>('situacao', 'all', chargeTabNames);
  const [method, setMethod] = useSearchParamState<OnlinePaymentMethod | ''>(
    'forma',
    '',
    onlineMethods,
  );
  const [provider, setProvider] = useSearchParamState<PaymentProvider | ''>(
    'provedor',
    '',
    paymentProviders,
  );
  const { text, setText, search, clear } = useSearchText();

  const found = {
    ...periodToQuery(period),
    ...(method && { method }),
    ...(provider && { provider }),
    ...(search && { q: search.slice(0, maxChargeSearchLength) }),
  };
  return {
    period,
    setPeriod,
    tab,
    setTab,
    method,
    setMethod,
    provider,
    setProvider,
    text,
    setText,
    /** True: the list is filtered by method, provider or search text. Tab and period don't count. */
    isNarrowed: Boolean(method || provider || search),
    /** Clears method, provider and search text. Tab and period are kept. */
    clear: () => clear('forma', 'provedor'),
    /** Query without the tab's status, for the totals of all tabs. */
    found,
    query: { ...found, ...(tab !== 'all' && { status: tab }) },
  };
}
