import { countLabel } from '@torvi/contracts';
import { cx, IconButton } from '@torvi/ui';
import Barcode from '~icons/ph/barcode-bold';
import X from '~icons/ph/x-bold';
import { useCartStore } from '../cart/useCartStore.ts';

interface UnknownCodesProps {
  /** Advice on how to add the missing items. */
  hint?: string;
  className?: string | undefined;
}

/** Warns about scanned codes that have no matching product, until the items are added or the warning is closed. */
export function UnknownCodes({ hint, className }: UnknownCodesProps) {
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
      <div className="min-w-0 grow">
        <p className="font-semibold">
          {countLabel(codes.length, 'produto ficou', 'produtos ficaram')} fora da venda
        </p>
        {hint && <p className="text-caption">{hint}</p>}
        <p className="line-clamp-2 font-mono text-caption">{codes.join(', ')}</p>
      </div>
      <IconButton aria-label="Fechar aviso" onClick={forget} className="text-warning">
        <X />
      </IconButton>
    </div>
  );
}

/** Shows `UnknownCodes` on the selling screen, with advice on how to add the items. */
export const UnknownCodesAtCounter = ({ className }: { className?: string }) => (
  <UnknownCodes className={className} hint="Use Venda avulsa ou busque pelo nome." />
);
