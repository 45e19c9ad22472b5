/*
 * Lets the user apply a coupon code to the current sale or remove the one it has. Submitting
 * builds a request from the cart and sends it for validation. Only a valid answer that arrives
 * while the sheet is still open changes the cart and closes the sheet. A refused code and a failed
 * request both end up as an error at the code field, so the user can correct it and try again.
 */
import { useMutation } from '@tanstack/react-query';
import { type CouponValidateRequest, formatMoney, maxCouponCodeLength } from '@torvi/contracts';
import { Button, FormSheet, Input, remountOnOpen, toast, useStillOpen } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { useForm } from '#core/form/useForm.ts';
import Ticket from '~icons/ph/ticket';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';
import { applyCoupon, couponRequest, validateCoupon } from './coupon.ts';

export const CouponSheet = remountOnOpen(({ open, onOpenChange }: SheetControl) => {
  const given = useCartStore((cart) => cart.couponCode);
  // An empty cart blocks submitting, but a coupon that is already in the cart can still be
  // removed.
  const isEmpty = useCartStore((cart) => cart.lines.length === 0);
  const isStillOpen = useStillOpen();
  const form = useForm(() => ({ code: given ?? '' }));
  const validation = useMutation({
    mutationFn: (request: CouponValidateRequest) => validateCoupon(request),
    // No error toast after the sheet is closed: the coupon is no longer wanted.
    meta: { failsUnheard: true },
  });

  function apply({ code }: typeof form.values) {
    // The cart is read at the moment of submitting. The same request later goes to `applyCoupon`
    // with its answer, so the two belong together even if the cart has changed meanwhile.
    const request = couponRequest(useCartStore.getState(), code.trim());
    validation.mutate(request, {
      onSuccess(answer) {
        // If the sheet was closed, the cart may already belong to the next sale.
        if (!isStillOpen()) return;
        // A refused coupon is still a successful request, so it arrives here and not in `onError`.
        // Wrapping its message in an `Error` lets both cases use `form.refuse`.
        if (!answer.valid) {
          form.refuse(new Error(answer.message), 'code');
          return;
        }
        applyCoupon(request, answer);
        const gain = answer.freeShipping
          ? 'frete grátis'
          : `− ${formatMoney(answer.discountCents)}`;
        toast.success(`Cupom ${answer.code} aplicado: ${gain}`);
        onOpenChange(false);
      },
      onError: (failure) => form.refuse(failure, 'code'),
    });
  }

  function remove() {
    // Removing needs no answer from the server, so it takes effect at once.
    useCartStore.getState().setCoupon(null);
    onOpenChange(false);
  }

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title="Cupom de desconto"
      submitLabel="Aplicar cupom"
      canSubmit={form.values.code.trim().length >= 3 && !isEmpty}
      isSending={validation.isPending}
      onSubmit={form.submit(apply)}
      otherAction={
        given !== null && (
          <Button variant="outline" size="lg" onClick={remove}>
            Remover cupom
          </Button>
        )
      }
    >
      <FormField form={form} name="code" label="Código do cupom">
        {(control) => (
          <Input
            {...control}
            autoFocus
            leading={<Ticket aria-hidden="true" />}
            value={form.values.code}
            maxLength={maxCouponCodeLength}
            autoCapitalize="characters"
            autoComplete="off"
            spellCheck={false}
            placeholder="EX.: BEMVINDA10"
            onChange={(event) => form.set({ code: event.target.value.toUpperCase() })}
          />
        )}
      </FormField>
    </FormSheet>
  );
});
