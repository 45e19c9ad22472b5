import type { MfaSetup } from '@torvi/contracts';
import { Skeleton } from '@torvi/ui';
import { useQrDataUrl } from '#core/qr/useQrDataUrl.ts';
import { CopyButton } from './CopyButton.tsx';

export function ScanStep({ setup }: { setup: MfaSetup }) {
  const { otpauthUrl, secret } = setup;
  const image = useQrDataUrl(otpauthUrl);
  return (
    <div className="grid grid-cols-1 gap-4">
      <ol className="grid list-decimal gap-1.5 pl-5 text-ink-2 marker:font-semibold marker:text-ink">
        <li>
          Instale um app autenticador: Google Authenticator, Microsoft Authenticator ou Authy.
        </li>
        <li>No app, toque em “+” e escolha escanear QR Code.</li>
      </ol>
      {/* Always in the light theme: cameras read QR codes best when they are dark on white. */}
      <div
        data-theme="light"
        className="size-52 max-w-full justify-self-center rounded-xl border border-line-strong bg-surface p-2"
      >
        {image ? (
          <img src={image} alt="QR Code para o app autenticador" className="size-full" />
        ) : (
          <Skeleton className="size-full" />
        )}
      </div>
      <div className="grid justify-items-start gap-2 rounded-lg bg-surface-2 px-3.5 py-3">
        <p className="font-medium text-label">Não consegue escanear? Digite esta chave</p>
        <p className="font-mono text-label wrap-anywhere">{inGroups(secret)}</p>
        <CopyButton text={secret} copiedLabel="Copiada!">
          Copiar chave
        </CopyButton>
      </div>
    </div>
  );
}

/** Splits the key into groups of four characters, which are easier to type. */
const inGroups = (secret: string) => secret.match(/.{1,4}/g)?.join(' ');
