import { useMutation } from '@tanstack/react-query';
import { type CouponValidateRequest, formatMoney } from '@torvi/contracts';
import { Button, Field, Input, ignoreScannedEnter, Sheet, toast } from '@torvi/ui';
import { type SubmitEvent, useEffect, useId, useRef } from 'react';
import { errorMessage } from '#core/api/errors.ts';
import Ticket from '~icons/ph/ticket';
import { useCartStore } from '../cart/useCartStore.ts';
import { useSheetForm } from '../shared/useSheetForm.ts';
import { applyCoupon, couponRequest, validateCoupon } from './coupon.ts';

interface CouponSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** Has a coupon's code judged by the server, and applies it to the sale. */
export function CouponSheet({ open, onOpenChange }: CouponSheetProps) {
  const given = useCartStore((cart) => cart.couponCode);
  const isEmpty = useCartStore((cart) => cart.lines.length === 0);
  const [{ code, error }, change] = useSheetForm(open, () => ({ code: given ?? '', error: '' }));
  const {
    mutate: validate,
    isPending,
    reset: forget,
  } = useMutation({
    mutationFn: (request: CouponValidateRequest) => validateCoupon(request),
    meta: { silent: true },
  });
  const formId = useId();
  const field = useRef<HTMLInputElement>(null);

  // Closing the sheet takes the question back: its answer must not reach another sale.
  useEffect(() => {
    if (!open) forget();
  }, [open, forget]);

  const refuse = (reason: string) => change({ error: reason });

  function apply(event: SubmitEvent) {
    event.preventDefault();
    const request = couponRequest(useCartStore.getState(), code.trim());
    validate(request, {
      onSuccess(answer) {
        if (!answer.valid) return refuse(answer.message);
        applyCoupon(request, answer);
        const gain = answer.freeShipping
          ? 'frete grátis'
          : `− ${formatMoney(answer.discountCents)}`;
        toast.success(`Cupom ${answer.code} aplicado: ${gain}`);
        onOpenChange(false);
      },
      onError: (failure) => refuse(errorMessage(failure)),
    });
  }

  function remove() {
    useCartStore.getState().setCoupon(null);
    onOpenChange(false);
  }

  return (
    <Sheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title="Cupom de desconto"
      initialFocus={field}
      footer={
        <>
          {given !== null && (
            <Button variant="outline" className="md:flex-1" onClick={remove}>
              Remover cupom
            </Button>
          )}
          <Button
            type="submit"
            form={formId}
            className="md:flex-1"
            loading={isPending}
            disabled={code.trim().length < 3 || isEmpty}
          >
            Aplicar cupom
          </Button>
        </>
      }
    >
      <form id={formId} onSubmit={apply} onKeyDown={ignoreScannedEnter}>
        <Field label="Código do cupom" error={error}>
          {(control) => (
            <Input
              {...control}
              ref={field}
              leading={<Ticket aria-hidden="true" />}
              value={code}
              maxLength={40}
              autoCapitalize="characters"
              autoComplete="off"
              spellCheck={false}
              placeholder="EX.: BEMVINDA10"
              onChange={(event) => change({ code: event.target.value.toUpperCase() })}
            />
          )}
        </Field>
      </form>
    </Sheet>
  );
}
