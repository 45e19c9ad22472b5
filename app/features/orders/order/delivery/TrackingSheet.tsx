import type { Order } from '@torvi/contracts';
import { Button, Field, FormSheet, Input, toast } from '@torvi/ui';
import { useId, useState } from 'react';
import { ApiError, errorMessage } from '#core/api/errors.ts';
import { useUpdateOrderShipping } from '../../api/orderActions.ts';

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
  const isByPost = shippingMethod === 'pac' || shippingMethod === 'sedex';
  const [carrier, setCarrier] = useState(order.carrier ?? (isByPost ? 'Correios' : ''));
  const [code, setCode] = useState(trackingCode ?? '');
  const suggestions = useId();
  const update = useUpdateOrderShipping();

  function save(shipping: { carrier: string | null; trackingCode: string | null }) {
    update.mutate(
      { id, ...shipping },
      {
        onSuccess() {
          toast.success(
            shipping.trackingCode
              ? 'Rastreio salvo. Envie o código para a cliente pelo WhatsApp.'
              : 'Rastreio removido.',
          );
          onOpenChange(false);
        },
      },
    );
  }

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title={trackingCode ? 'Editar rastreio' : 'Informar rastreio'}
      description="A cliente recebe o código pelo WhatsApp e acompanha a entrega."
      submitLabel="Salvar rastreio"
      canSubmit={code.trim() !== ''}
      isSending={update.isPending}
      onSubmit={() => save({ carrier: carrier.trim() || null, trackingCode: code.trim() || null })}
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
      <Field label="Transportadora">
        {(control) => (
          <>
            <Input
              {...control}
              list={suggestions}
              maxLength={60}
              autoComplete="off"
              placeholder="Ex.: Correios"
              value={carrier}
              onChange={(event) => setCarrier(event.target.value)}
            />
            <datalist id={suggestions}>
              {carrierSuggestions.map((name) => (
                <option key={name} value={name} />
              ))}
            </datalist>
          </>
        )}
      </Field>
      <Field
        label="Código de rastreio"
        hint={isByPost && 'Nos Correios são 13 caracteres, ex.: AA123456789BR.'}
        error={update.error && refusalOf(update.error)}
      >
        {(control) => (
          <Input
            {...control}
            maxLength={60}
            autoComplete="off"
            spellCheck={false}
            placeholder="AA123456789BR"
            className="font-mono"
            value={code}
            onChange={(event) => setCode(event.target.value.toUpperCase())}
          />
        )}
      </Field>
    </FormSheet>
  );
}

function refusalOf(error: Error): string {
  const { trackingCode, carrier } = error instanceof ApiError ? error.fields : {};
  return trackingCode ?? carrier ?? errorMessage(error);
}
