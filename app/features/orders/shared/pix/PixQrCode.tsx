import { formatMoney } from '@torvi/contracts';
import { Button, cx, Skeleton } from '@torvi/ui';
import { ApiError } from '#core/api/errors.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { useQrDataUrl } from '#core/qr/useQrDataUrl.ts';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';
import QrCode from '~icons/ph/qr-code';

interface PixQrCodeProps {
  /** Text of the Pix code, for copying and for the QR code. Null or undefined: not loaded yet. */
  payload: string | null | undefined;
  amountCents: number;
  loading?: boolean | undefined;
  /** Error of the request for the code. Shown instead of the code. */
  error?: unknown;
  onRetry?: (() => unknown) | undefined;
  className?: string | undefined;
}

/** Shows a Pix payment as a QR code, with a button that copies the code as text. */
export function PixQrCode({
  payload,
  amountCents,
  loading = false,
  error,
  onRetry,
  className,
}: PixQrCodeProps) {
  const image = useQrDataUrl(payload);
  if (error) return <PixFailure error={error} onRetry={onRetry} className={className} />;

  return (
    <div
      className={cx(
        'k:flex k:flex-col k:items-center k:gap-3 k:rounded-2xl k:border k:border-line k:bg-surface k:p-4 k:text-center',
        className,
      )}
    >
      {/* Always dark on white, even in the dark theme, because cameras read such codes best. */}
      <div
        data-theme="light"
        className="size-52 max-w-full rounded-xl border border-line-strong bg-surface p-2"
      >
        {image && !loading ? (
          <img src={image} alt="QR Code Pix para pagamento" className="size-full" />
        ) : (
          <Skeleton className="size-full" />
        )}
      </div>
      {amountCents > 0 && <p className="font-semibold">Pix de {formatMoney(amountCents)}</p>}
      {/* Disabled while the next code loads, because the previous one is for another amount. */}
      <CopyCodeButton payload={loading ? null : payload} />
      <p className="text-caption text-ink-3">
        Confira no seu banco se o Pix caiu antes de confirmar.
      </p>
    </div>
  );
}

function CopyCodeButton({ payload }: Pick<PixQrCodeProps, 'payload'>) {
  const { wasCopied, copyText } = useCopyWithToast(2_500);
  const copy = () =>
    payload &&
    copyText(
      payload,
      'Código Pix copiado! Cole no WhatsApp da cliente.',
      'Não foi possível copiar. Tente novamente.',
    );

  return (
    <Button
      variant="soft"
      leftIcon={wasCopied ? <Check /> : <Copy />}
      disabled={!payload}
      onClick={copy}
    >
      {wasCopied ? 'Copiado!' : 'Copiar código Pix'}
    </Button>
  );
}

function PixFailure({
  error,
  onRetry,
  className,
}: Omit<PixQrCodeProps, 'payload' | 'amountCents'>) {
  // The server's message mentions the Pix key if the key is missing or invalid.
  const lacksKey = error instanceof ApiError && /chave pix/i.test(error.message);
  return (
    <div
      className={cx(
        'k:flex k:flex-col k:items-center k:gap-2 k:rounded-2xl k:border k:border-dashed k:border-control k:p-5 k:text-center',
        className,
      )}
    >
      <QrCode aria-hidden="true" className="size-7 text-ink-3" />
      <p className="text-label text-ink-2">
        {lacksKey ? error.message : 'Não foi possível gerar o QR Code Pix agora.'}
      </p>
      {lacksKey && <TextLink to={paths.paymentSettings}>Configurar Pix</TextLink>}
      {!lacksKey && onRetry && (
        <Button variant="link" onClick={() => onRetry()}>
          Tentar de novo
        </Button>
      )}
    </div>
  );
}
