import { buildPixPayload } from '@torvi/contracts';
import { Button, PriceTag, Skeleton } from '@torvi/ui';
import { useDeferredValue } from 'react';
import { Link } from 'react-router';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { paths } from '#core/navigation/paths.ts';
import { useQrDataUrl } from '#core/qr/useQrDataUrl.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Copy from '~icons/ph/copy';

/** Shows a Pix QR code for the amount. The code is created on the device, so this also works offline. */
export function PixAtCounter({ amountCents }: { amountCents: number }) {
  const { company } = useMe();
  const { enabled, key, keyType, merchantName, merchantCity } = company.settings.payment.pix;
  if (!enabled || !key) {
    return (
      <p className="rounded-xl bg-warning-soft p-3.5 text-warning">
        Cadastre a chave Pix em{' '}
        <Link to={paths.paymentSettings} className="font-semibold underline underline-offset-3">
          Configurações › Formas de pagamento e Pix
        </Link>{' '}
        para gerar o QR Code aqui.
      </p>
    );
  }

  const receiver = merchantName || company.name;
  const payload = buildPixPayload({
    key,
    keyType,
    merchantName: receiver,
    merchantCity: merchantCity || company.city || 'BRASIL',
    amountCents,
  });
  return <PixCode payload={payload} receiver={receiver} amountCents={amountCents} />;
}

interface PixCodeProps {
  payload: string;
  receiver: string;
  amountCents: number;
}

function PixCode({ payload, receiver, amountCents }: PixCodeProps) {
  // Drawn after the rest of the screen, because the QR code takes 100 ms on a slow phone.
  const isOpen = useDeferredValue(true, false);
  const image = useQrDataUrl(isOpen ? payload : null, 360);
  const { copyText } = useCopyWithToast();
  const copy = () =>
    copyText(payload, 'Código Pix copiado.', 'Não foi possível copiar. Tente novamente.');

  return (
    <div className="grid justify-items-center gap-2.5 text-center sm:grid-cols-[auto_1fr] sm:items-center sm:justify-items-start sm:gap-6 sm:text-left">
      {/* Cameras need black on white, so the background stays white in dark mode. */}
      <div className="size-50 narrow:size-40 rounded-2xl bg-[#fff] p-2 ring ring-line-strong">
        {image ? (
          <img src={image} alt="QR Code Pix" className="size-full [image-rendering:pixelated]" />
        ) : (
          <Skeleton className="size-full rounded-lg" />
        )}
      </div>
      <div className="grid justify-items-center gap-2.5 sm:justify-items-start sm:gap-3.5">
        <p>
          <b className="font-semibold sm:block">Pix para {receiver}</b>{' '}
          <PriceTag cents={amountCents} />
        </p>
        <Button variant="soft" leftIcon={<Copy />} disabled={!image} onClick={copy}>
          Copiar código Pix
        </Button>
        <p className="text-caption text-ink-3">
          Mostre o QR para a cliente. Confira o Pix no app do banco antes de concluir.
        </p>
      </div>
    </div>
  );
}
