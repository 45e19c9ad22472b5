/*
 * Edits the carrier and tracking code of an order in a small form. Saving and removing both go
 * through `save`, which sends the two fields together; removing sends null for both. The sheet
 * closes only after the update succeeds, so a failure leaves the typed values in place with the
 * error on the code field.
 */
import { maxLabelLength, type Order } from '@torvi/contracts';
import { Button, FormSheet, Input, toast } from '@torvi/ui';
import { useId } from 'react';
import { codeField } from '#core/barcode/codeFields.ts';
import { FormField } from '#core/form/FormField.tsx';
import { useForm } from '#core/form/useForm.ts';
import { useUpdateOrderShipping } from '../../api/orderActions.ts';

/**
 * Only suggestions for the field: any other carrier name can be typed.
 */
const carrierSuggestions = [
  'Correios',
  'Jadlog',
  'Loggi',
  'J&T Express',
  'Total Express',
  'Motoboy da loja',
];

interface TrackingSheetProps {
  order: Order;
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

export function TrackingSheet({ order, open, onOpenChange }: TrackingSheetProps) {
  const { id, shippingMethod, trackingCode } = order;
  // Postal methods fill in the carrier in advance and show the hint about the format of the code.
  const isByPost = shippingMethod === 'pac' || shippingMethod === 'sedex';
  // A stored carrier wins over the suggestion, which applies only when it is null. A new `pac`
  // order thus starts with "Correios", and one with another method starts empty.
  const form = useForm(() => ({
    carrier: order.carrier ?? (isByPost ? 'Correios' : ''),
    trackingCode: trackingCode ?? '',
  }));
  // Ties the input to its `datalist` through an id that is unique on the page.
  const suggestions = useId();
  const update = useUpdateOrderShipping();

  // Null clears a field. The form turns blank text into null before it calls this, so spaces alone
  // are never saved as a carrier.
  function save(shipping: { carrier: string | null; trackingCode: string | null }) {
    update.mutate(
      { id, ...shipping },
      {
        // The code that was sent, not the one in the order, tells a save from a removal.
        onSuccess() {
          toast.success(
            shipping.trackingCode
              ? 'Rastreio salvo. Envie o código para a cliente pelo WhatsApp.'
              : 'Rastreio removido.',
          );
          onOpenChange(false);
        },
        // The error goes to the code field, whichever of the two values caused it.
        onError: (failure) => form.refuse(failure, 'trackingCode'),
      },
    );
  }

  // Submitting needs a code that isn't blank, so emptying the field can't remove the tracking; the
  // separate button does that, and it appears only when the order has a code. Both actions are
  // disabled or marked as busy while an update is pending. Codes are put in capitals as they are
  // typed: "aa1" becomes "AA1".
  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={trackingCode ? 'Editar rastreio' : 'Informar rastreio'}
      description="A cliente recebe o código pelo WhatsApp e acompanha a entrega."
      submitLabel="Salvar rastreio"
      canSubmit={form.values.trackingCode.trim() !== ''}
      isSending={update.isPending}
      onSubmit={form.submit((typed) =>
        save({
          carrier: typed.carrier.trim() || null,
          trackingCode: typed.trackingCode.trim() || null,
        }),
      )}
      otherAction={
        trackingCode && (
          <Button
            variant="ghost"
            size="lg"
            className="text-danger"
            disabled={update.isPending}
            onClick={() => save({ carrier: null, trackingCode: null })}
          >
            Remover rastreio
          </Button>
        )
      }
      cancelLabel={trackingCode ? undefined : 'Cancelar'}
    >
      <FormField form={form} name="carrier" label="Transportadora">
        {(control) => (
          <>
            <Input
              {...control}
              list={suggestions}
              maxLength={maxLabelLength}
              autoComplete="off"
              placeholder="Ex.: Correios"
              {...form.text('carrier')}
            />
            <datalist id={suggestions}>
              {carrierSuggestions.map((name) => (
                <option key={name} value={name} />
              ))}
            </datalist>
          </>
        )}
      </FormField>
      <FormField
        form={form}
        name="trackingCode"
        label="Código de rastreio"
        hint={isByPost && 'Nos Correios são 13 caracteres, ex.: AA123456789BR.'}
      >
        {(control) => (
          <Input
            {...control}
            {...codeField}
            spellCheck={false}
            placeholder="AA123456789BR"
            className="font-mono"
            value={form.values.trackingCode}
            onChange={(event) => form.set({ trackingCode: event.target.value.toUpperCase() })}
          />
        )}
      </FormField>
    </FormSheet>
  );
}
