/*
 * Builds a Pix payment code for a fixed small amount from the settings it is given and shows it as
 * a QR code and as text to copy. The settings go through `testPayload`, whose result feeds both
 * the QR image hook and the copy button, so both carry the same code. If no code can be built or
 * drawn, a notice takes the place of the image and the copy block is left out.
 */
import {
  brandConfig,
  buildPixPayload,
  formatMoney,
  joined,
  type PixSettings,
} from '@torvi/contracts';
import { Button, Notice, remountOnOpen, Sheet } from '@torvi/ui';
import { useCopy } from '#core/browser/useCopy.ts';
import { useQrDataUrl } from '#core/qr/useQrDataUrl.ts';
import Check from '~icons/ph/check-bold';
import Copy from '~icons/ph/copy';

/**
 * In cents, so 1_00 is R$ 1,00. The code and the amount below the image both use this constant,
 * but the sheet's description and the image's alt text spell the amount out and must be changed
 * along with it.
 */
const amountCents = 1_00;

interface PixTestSheetProps {
  open: boolean;
  onClose: () => void;
  /** Pix settings as on the page, possibly not saved yet. */
  pix: PixSettings;
}

/** Shows a real Pix QR code for R$ 1,00, so that the owner can check which account receives the money. */
export const PixTestSheet = remountOnOpen(({ open, onClose, pix }: PixTestSheetProps) => (
  <Sheet
    open={open}
    onOpenChange={onClose}
    size="sm"
    title="Testar QR Code Pix"
    description="Pague R$ 1,00 com o app do seu banco e confira se o dinheiro caiu na conta certa."
    footer={
      <Button variant="outline" size="lg" block onClick={onClose}>
        Fechar
      </Button>
    }
  >
    <TestCode pix={pix} />
  </Sheet>
));

/**
 * The notice tells two failures apart: without a payload the settings are to blame, while a
 * payload without an image means that only the drawing failed.
 */
function TestCode({ pix }: { pix: PixSettings }) {
  const { merchantName, merchantCity } = pix;
  const payload = testPayload(pix);
  // Called even when `payload` is undefined, because React hooks must run in the same order on
  // every render.
  const image = useQrDataUrl(payload);
  const { wasCopied, copy } = useCopy();

  return (
    <div className="grid grid-cols-1 justify-items-center gap-4 text-center">
      {image ? (
        // Always on white: cameras read QR codes best when they are dark on white.
        <div className="size-52 rounded-2xl border border-line-strong bg-[#fff] p-2">
          <img
            src={image}
            alt="QR Code Pix de teste de R$ 1,00"
            className="size-full [image-rendering:pixelated]"
          />
        </div>
      ) : (
        <Notice tone="danger" role="alert" className="w-full text-left">
          {payload
            ? 'Não foi possível gerar o QR Code.'
            : 'Confira a chave Pix, o nome e a cidade.'}
        </Notice>
      )}
      <div>
        <p className="font-figures font-semibold text-figure-lg tabular-nums">
          {formatMoney(amountCents)}
        </p>
        <p className="text-ink-2 text-label wrap-anywhere">
          Para {joined(' · ', [merchantName || 'sua loja', merchantCity])}
        </p>
      </div>
      {payload && image && (
        <div className="grid w-full grid-cols-1 justify-items-center gap-3 rounded-xl bg-surface-2 p-3.5">
          <p className="font-medium text-label">Pix copia e cola</p>
          <p className="font-mono text-caption text-ink-2 break-all">{payload}</p>
          <Button
            variant="soft"
            size="sm"
            leftIcon={wasCopied ? <Check /> : <Copy />}
            onClick={() => copy(payload)}
          >
            {wasCopied ? 'Copiado!' : 'Copiar código'}
          </Button>
        </div>
      )}
      <p className="text-caption text-ink-3">
        O Pix cai direto na sua conta, sem taxa do {brandConfig.name}. O nome que aparece no app do
        banco é o do titular da chave.
      </p>
    </div>
  );
}

/**
 * Turns an exception from `buildPixPayload` into undefined, so that incomplete or invalid settings
 * lead to a notice instead of breaking the render.
 */
function testPayload(pix: PixSettings): string | undefined {
  try {
    // `amountCents` and `txid` come after the spread, so settings can't replace them.
    return buildPixPayload({ ...pix, amountCents, txid: 'TESTETORVI' });
  } catch {
    return undefined;
  }
}
