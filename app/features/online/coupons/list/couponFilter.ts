import { type Coupon, type CouponStatus, normalizeSearch } from '@torvi/contracts';

/** Tabs of the coupon list. Without `statuses`, a tab shows all coupons. */
const tabs: readonly { value: string; label: string; statuses?: readonly CouponStatus[] }[] = [
  { value: 'all', label: 'Todos' },
  { value: 'active', label: 'Ativos', statuses: ['active'] },
  { value: 'scheduled', label: 'Agendados', statuses: ['scheduled'] },
  { value: 'ended', label: 'Encerrados', statuses: ['expired', 'exhausted'] },
  { value: 'inactive', label: 'Inativos', statuses: ['inactive'] },
];

const inTab = (coupons: readonly Coupon[], chosen: string) => {
  const statuses = tabs.find(({ value }) => value === chosen)?.statuses;
  return coupons.filter(({ status }) => statuses?.includes(status) ?? true);
};

/** Returns the tabs with their number of coupons. The search text doesn't change these numbers. */
export const countedTabs = (coupons: readonly Coupon[]) =>
  tabs.map(({ value, label }) => ({ value, label, count: inTab(coupons, value).length }));

export function findCoupons(coupons: readonly Coupon[], tab: string, search: string) {
  const wanted = normalizeSearch(search);
  return inTab(coupons, tab).filter(({ code, description }) =>
    normalizeSearch(`${code} ${description ?? ''}`).includes(wanted),
  );
}
