/*
 * Shows the form for a new or an existing coupon, with a live preview, and saves it. The values,
 * their saved state and the faults live in `useCouponForm`; the cards read and change them through
 * the `form` object. On submit, `send` checks the request locally and then hands a function to
 * `useSaveCoupon`, which calls it with the coupon as stored at that moment. Success leads to
 * `leaveWith`, a refusal to `tellRefusal`, which puts the server's objections back into the form
 * where it can.
 */
import { type Coupon, type CouponStatus, check, couponSchema } from '@torvi/contracts';
import { Button, Card, Form, SwitchRow, toast } from '@torvi/ui';
import { useId, useMemo } from 'react';
import { useNavigate } from 'react-router';
import { ApiError, takeErrorMessage } from '#core/api/errors.ts';
import { deepEqual } from '#core/browser/deepEqual.ts';
import { mergeThreeWay } from '#core/form/mergeThreeWay.ts';
import { SaveBar } from '#core/form/SaveBar.tsx';
import { leaveWithoutAsking } from '#core/navigation/appHistory.ts';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Check from '~icons/ph/check-bold';
import Trash from '~icons/ph/trash';
import { useCatalog } from '../../api/catalog.ts';
import { useSaveCoupon } from '../../api/coupons.ts';
import type { CouponForm } from '../shared/couponForm.ts';
import { useCouponDeletion } from '../shared/useCouponDeletion.ts';
import { CodeCard } from './CodeCard.tsx';
import { CouponFigures } from './CouponFigures.tsx';
import { CouponPreview } from './CouponPreview.tsx';
import { toCouponFormFields } from './couponFaults.ts';
import { couponRequest } from './couponRequest.ts';
import { DiscountCard } from './DiscountCard.tsx';
import { PlacesCard } from './PlacesCard.tsx';
import { useCouponForm } from './useCouponForm.ts';
import { ValidityCard } from './ValidityCard.tsx';

/** Grid classes for the form and, beside it on wide screens, the preview. */
export const editorColumns =
  'grid grid-cols-1 items-start gap-4 xl:grid-cols-[minmax(0,1fr)_21.5rem] xl:gap-5';

/**
 * Accent colour of the preview while the catalogue's own isn't available: before it has loaded,
 * after a failed load, or without the permission to read it.
 */
const usualAccent = '#FFB81C';

/** Toast descriptions for a new coupon, by status. Other statuses, such as scheduled, have none. */
const useOfNew: Partial<Record<CouponStatus, string>> = {
  active: 'Já pode ser usado pelos clientes.',
  inactive: 'Ele está desativado. Ative quando quiser.',
};

interface CouponEditorProps {
  /**
   * The store's coupons, the edited one included. Their codes are needed to tell which ones are
   * taken.
   */
  coupons: readonly Coupon[];
  /** Absent: the form creates a new coupon. */
  coupon?: Coupon;
  /**
   * Values with which the form opens, for a new coupon as well as for an existing one.
   */
  start: CouponForm;
  /** Converts a stored coupon to form values. Absent for a new coupon. */
  formOf?: (coupon: Coupon) => CouponForm;
}

export function CouponEditor({ coupons, coupon, start, formOf }: CouponEditorProps) {
  const { timezone } = useMe().company;
  const navigate = useNavigate();
  const formId = useId();
  const save = useSaveCoupon(coupon?.id);
  const { askAndDelete, isDeleting } = useCouponDeletion();
  // The permission serves as the `enabled` flag, so a user without it causes no request from here
  // that the server would have to refuse.
  const catalog = useCatalog(usePermission('catalog.manage'));

  // A new coupon is added to the list before this page closes. Its code must not be reported as taken by another
  // coupon.
  const ownId = (coupon ?? save.data)?.id;
  // Memoized, because `CodeCard` uses the array as a dependency of its suggestions.
  const taken = useMemo(
    () => coupons.filter(({ id }) => id !== ownId).map(({ code }) => code),
    [coupons, ownId],
  );
  const form = useCouponForm(coupon, start, taken);
  const { values, set, faults } = form;
  // Takes the first fault, which is enough for the save bar. Without faults this is undefined, and
  // so is `obstacle`, which lets the bar fall back to its other texts.
  const [fault] = Object.values(faults);
  // Compares values instead of recording edits, so typing something and undoing it counts as no
  // change.
  const isChanged = !deepEqual(values, form.saved);
  const obstacle = fault && `Falta: ${fault.charAt(0).toLowerCase()}${fault.slice(1)}`;

  function send(typed: CouponForm) {
    /** Builds the request. Fields that the user hasn't changed keep their stored values. */
    const prepare = (stored = coupon) => {
      // Example: the form opened with an active coupon, the user adds a description, and somebody
      // else switches the coupon off. `form.saved` shows that only the description was changed
      // here, so the request has the new description and the stored "off". If no stored coupon is
      // passed, the parameter's default applies and the merge uses the coupon that the page opened
      // with.
      const merged = stored && formOf ? mergeThreeWay(typed, form.saved, formOf(stored)) : typed;
      return couponRequest(merged, timezone, stored);
    };
    // The check uses the coupon known to this page. `mutate` gets the function and not this
    // result, because the request has to be built again from what is stored at the time of saving.
    const checked = check(couponSchema, prepare());
    if (checked.ok) save.mutate(prepare, { onSuccess: leaveWith, onError: tellRefusal });
    else form.tellFaults(toCouponFormFields(checked.fields, typed));
  }

  function leaveWith({ code, status }: Coupon) {
    if (coupon) toast.success('Cupom atualizado!');
    else toast.success(`Cupom ${code} criado!`, { description: useOfNew[status] });
    // The form still differs from its saved values here, so a plain navigation would count as
    // leaving unsaved work. After creating, the list replaces the form in the history, and Back
    // doesn't lead to the form for a new coupon.
    leaveWithoutAsking(() => navigate(paths.coupons, { replace: !coupon }));
  }

  // Goes from the most precise answer to the vaguest: faults by field, then a conflict, shown at
  // the code, then a toast. Errors other than `ApiError` have neither fields nor a code here, so
  // they end in the toast.
  function tellRefusal(failure: Error) {
    const { fields = {}, code } = failure instanceof ApiError ? failure : {};
    if (Object.keys(fields).length > 0)
      form.tellFaults(toCouponFormFields(fields, values), failure);
    else if (code === 'CONFLICT') form.tellFaults({ code: failure.message }, failure);
    else toast.error(takeErrorMessage(failure, 'Não foi possível salvar o cupom. Tente de novo.'));
  }

  // Replaces the history entry, since its address belongs to a coupon that no longer exists.
  const leaveDeleted = () => leaveWithoutAsking(() => navigate(paths.coupons, { replace: true }));

  // `useBackTarget` is a hook called within this JSX, so no early return may be put above it. The
  // save bar is outside the form and submits it through `formId`. An unchanged existing coupon
  // can't be saved, but a new one can, as its starting values may already be what the user wants.
  return (
    <PageScaffold
      title={coupon ? 'Editar cupom' : 'Novo cupom'}
      subtitle={coupon?.code}
      back={useBackTarget(paths.coupons)}
      width="xl"
    >
      <div className={editorColumns}>
        <Form id={formId} onSubmit={form.submit(send)} isSending={save.isPending}>
          {coupon && <CouponFigures coupon={coupon} />}
          <CodeCard form={form} taken={taken} />
          <DiscountCard form={form} />
          <ValidityCard form={form} />
          <PlacesCard form={form} />
          <Card>
            <SwitchRow
              title="Cupom ativo"
              description={
                values.isActive
                  ? 'Pode ser usado dentro da validade.'
                  : 'Desativado: ninguém consegue usar até você ativar.'
              }
              checked={values.isActive}
              onCheckedChange={(isActive) => set({ isActive })}
              className="px-4 sm:px-5"
            />
          </Card>
        </Form>
        <div className="xl:sticky xl:top-20 xl:row-span-2 xl:max-h-[calc(100dvh-11rem)] xl:overflow-y-auto">
          <CouponPreview coupon={values} accentColor={catalog.data?.accentColor ?? usualAccent} />
        </div>
        {coupon && (
          <Button
            variant="danger-ghost"
            leftIcon={<Trash />}
            loading={isDeleting}
            onClick={() => askAndDelete(coupon, leaveDeleted)}
            className="justify-self-start"
          >
            Excluir cupom
          </Button>
        )}
      </div>
      <SaveBar
        form={formId}
        label={coupon ? 'Salvar alterações' : 'Criar cupom'}
        icon={<Check />}
        unsavedWork={
          isChanged && 'As alterações feitas nesta tela ainda não foram salvas e serão perdidas.'
        }
        status={
          obstacle ??
          (isChanged ? (
            <span className="flex items-center gap-2 before:size-2 before:rounded-full before:bg-warning">
              Alterações não salvas
            </span>
          ) : (
            coupon && 'Nenhuma alteração'
          ))
        }
        disabled={fault !== undefined || (coupon !== undefined && !isChanged)}
        isSaving={save.isPending}
        className="[&>div]:max-w-[calc(var(--container-page)-3rem)]"
      />
    </PageScaffold>
  );
}
