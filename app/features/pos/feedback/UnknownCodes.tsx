import { cx, IconButton } from '@torvi/ui';
import Barcode from '~icons/ph/barcode-bold';
import X from '~icons/ph/x-bold';
import { useCartStore } from '../cart/useCartStore.ts';

/** Articles that were scanned and are not in the sale, for as long as that is so. */
export function UnknownCodes({ className }: { className?: string }) {
  const codes = useCartStore((cart) => cart.unknownCodes);
  const forget = useCartStore((cart) => cart.forgetUnknownCodes);
  if (codes.length === 0) return null;
  return (
    <div
      role="alert"
      className={cx(
        'flex items-center gap-2.5 bg-warning-soft py-1.5 pr-2 pl-4 text-label text-warning',
        className,
      )}
    >
      <Barcode aria-hidden="true" className="size-5 shrink-0" />
      <p className="min-w-0 grow wrap-anywhere">
        <b className="font-semibold">{unknownCodesText(codes)}</b> Fora da venda.
      </p>
      <IconButton aria-label="Fechar aviso" onClick={forget} className="text-warning">
        <X />
      </IconButton>
    </div>
  );
}

export const unknownCodesText = (codes: readonly string[]) =>
  `Nenhum produto com ${codes.length === 1 ? 'o código' : 'os códigos'} ${codes.join(', ')}.`;
