import type { Coupon } from '@torvi/contracts';
import { Skeleton } from '@torvi/ui';
import { useState } from 'react';
import { useParams, useSearchParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useRecordId } from '#core/navigation/useRecordId.ts';
import { RecordPage } from '#core/page/RecordPage.tsx';
import { FormOutline } from '#core/page/RouteSkeleton.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useCategories } from '#features/products/api/categories.ts';
import { useCoupons } from '../../api/coupons.ts';
import { NoAccessPage } from '../../shared/NoAccessPage.tsx';
import { couponFromTemplate } from '../shared/couponTemplates.ts';
import { CouponEditor, editorColumns } from './CouponEditor.tsx';
import { couponToForm } from './couponRequest.ts';

/** Edits the coupon whose id is in the URL, or creates a new one, from the template in `?modelo=` if there is one. */
export function CouponFormPage() {
  const isNew = useParams()['id'] === undefined;
  const id = useRecordId();
  const [params] = useSearchParams();
  const template = params.get('modelo');
  if (!usePermission('coupons.manage')) return <NoAccessPage title="Cupons" />;
  return isNew ? (
    <NewCoupon key={template} template={template} />
  ) : (
    <SavedCoupon key={id} id={id} />
  );
}

const frame = {
  back: paths.coupons,
  skeleton: (
    <div className={editorColumns}>
      <FormOutline />
      <Skeleton className="h-96 rounded-3xl max-xl:hidden" />
    </div>
  ),
  missing: {
    title: 'Cupom não encontrado',
    description: 'Ele pode ter sido excluído por outra pessoa da equipe.',
  },
  failed: 'Não foi possível carregar os cupons.',
} as const;

function NewCoupon({ template }: { template: string | null }) {
  return (
    <RecordPage record={useCoupons()} title="Novo cupom" {...frame}>
      {(coupons) => {
        const taken = coupons.map(({ code }) => code);
        return <CouponEditor coupons={coupons} start={couponFromTemplate(template, taken)} />;
      }}
    </RecordPage>
  );
}

function SavedCoupon({ id }: { id: string | undefined }) {
  const { timezone } = useMe().company;
  const { data: coupons = [], error, isFetching, refetch } = useCoupons();
  const listed = coupons.find((each) => each.id === id);
  // If the coupon is deleted while this page is open, the page keeps it, so that the user's changes aren't lost.
  const [coupon, setCoupon] = useState<Coupon | undefined>(listed);
  if (listed && listed !== coupon) setCoupon(listed);
  const { data: categories } = useCategories(coupon?.scope === 'categories');

  /** Converts a coupon to form values, without deleted categories. If none is left, the form asks for a new choice. */
  function formOf(record: Coupon) {
    const form = couponToForm(record, timezone);
    const isThere = (wanted: string) =>
      !categories || categories.some((each) => each.id === wanted);
    return { ...form, categoryIds: form.categoryIds.filter(isThere) };
  }

  return (
    <RecordPage
      record={{ data: coupon, error, isEnabled: isFetching, refetch }}
      title="Cupom"
      titleWhileLoading="Editar cupom"
      wayOut="Ver cupons"
      {...frame}
    >
      {(record) => (
        <CouponEditor coupons={coupons} coupon={record} start={formOf(record)} formOf={formOf} />
      )}
    </RecordPage>
  );
}
