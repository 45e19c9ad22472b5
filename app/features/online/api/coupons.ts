import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { Coupon, CouponRequest } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { saveMerged } from '#core/api/saveMerged.ts';
import { apiPath } from '#core/api/url.ts';
import { changedBy } from '#core/query/changedBy.ts';
import { useExclusiveMutation } from '#core/query/useExclusiveMutation.ts';

const couponsQuery = queryOptions({
  queryKey: ['coupons'],
  queryFn: ({ signal }) => api.get<Coupon[]>('/coupons', {}, { signal }),
});

/** Loads all coupons of the store, newest first. */
export const useCoupons = (enabled = true) => useQuery({ ...couponsQuery, enabled });

/**
 * Returns a function that updates the cached coupon list. It cancels requests that are on their way, because they could
 * bring older data.
 */
function useListChange() {
  const client = useQueryClient();
  return async function change(by: (coupons: Coupon[]) => Coupon[]) {
    await client.cancelQueries({ queryKey: couponsQuery.queryKey });
    client.setQueryData(couponsQuery.queryKey, (coupons) => coupons && by(coupons));
  };
}

/** Replaces the saved coupon in a list, or adds it at the top. */
const withCoupon = (saved: Coupon) => (coupons: Coupon[]) =>
  coupons.some(({ id }) => id === saved.id)
    ? coupons.map((coupon) => (coupon.id === saved.id ? saved : coupon))
    : [saved, ...coupons];

/**
 * Creates a coupon, or changes the one with this id. `prepare` receives the coupon as it is stored now and returns the
 * request, so that changes made by others in the meantime are kept.
 */
export function useSaveCoupon(id?: string) {
  const change = useListChange();
  return useExclusiveMutation({
    mutationFn(prepare: (stored: Coupon | undefined) => CouponRequest) {
      if (id === undefined) return api.post<Coupon>('/coupons', prepare(undefined));
      return saveMerged('/coupons', (coupons: Coupon[], seen) => {
        const coupon = prepare(coupons.find((stored) => stored.id === id));
        return api.patch<Coupon>(apiPath`/coupons/${id}`, coupon, { seen });
      });
    },
    onSuccess: (saved) => change(withCoupon(saved)),
    meta: { changes: changedBy.coupon },
  });
}

export function useDeleteCoupon() {
  const change = useListChange();
  return useExclusiveMutation({
    mutationFn: (id: string) => api.del<void>(apiPath`/coupons/${id}`),
    onSuccess: (_answer, deleted) =>
      change((coupons) => coupons.filter(({ id }) => id !== deleted)),
    meta: { changes: changedBy.coupon, alsoWhenRefused: true },
  });
}

interface CouponSwitch {
  id: string;
  isActive: boolean;
}

/**
 * Turns a coupon on or off. While the request runs, only the coupon's card shows the new state. The cached list is
 * updated after the response, so a failed request doesn't change it.
 */
export function useSetCouponActive() {
  const change = useListChange();
  return useMutation({
    mutationFn: ({ id, isActive }: CouponSwitch) =>
      api.patch<Coupon>(apiPath`/coupons/${id}`, { isActive }),
    onSuccess: (saved) => change(withCoupon(saved)),
    meta: { changes: changedBy.coupon, alsoWhenRefused: true },
  });
}
