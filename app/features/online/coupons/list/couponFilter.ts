import { type Coupon, type CouponStatus, normalizeSearch } from '@torvi/contracts';

/** Without statuses, all are shown. */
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

/** The tabs, each with how many coupons it has, whatever is searched for. */
export const countedTabs = (coupons: readonly Coupon[]) =>
  tabs.map(({ value, label }) => ({ value, label, count: inTab(coupons, value).length }));

export function findCoupons(coupons: readonly Coupon[], tab: string, search: string) {
  const wanted = normalizeSearch(search);
  return inTab(coupons, tab).filter(({ code, description }) =>
    normalizeSearch(`${code} ${description ?? ''}`).includes(wanted),
  );
}
