import { countLabel, formatMoney, joined } from '@torvi/contracts';
import { AppHeader, IconButton, isAppleDevice, Kbd, useIsDesktop } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowLeft from '~icons/ph/arrow-left';
import { useCartStore } from '../cart/useCartStore.ts';
import { cartItemsCount } from '../cart/useCartTotals.ts';
import { modeTexts, type PaymentMode } from './paymentMode.ts';

interface PaymentHeaderProps {
  mode: PaymentMode;
  totalCents: number;
}

export function PaymentHeader({ mode, totalCents }: PaymentHeaderProps) {
  const isDesktop = useIsDesktop();
  const navigate = useNavigate();
  const back = useBackTarget(paths.sell);
  const count = useCartStore((cart) => cartItemsCount(cart.lines));
  const { company, companies } = useMe();
  return (
    <>
      <WindowTitle>{modeTexts[mode].title}</WindowTitle>
      {/* On phones, keeps the area behind the system's status bar dark after the header has scrolled away. */}
      <div className="sticky top-0 z-header -mb-[env(safe-area-inset-top)] h-[env(safe-area-inset-top)] bg-dark lg:hidden" />
      <AppHeader
        // On phones, the header scrolls away to leave more room for the payment.
        className="border-dark max-lg:static lg:border-dark-line"
        left={
          <IconButton
            variant="on-dark"
            aria-label="Voltar"
            onClick={() => (back === true ? navigate(-1) : navigate(back))}
          >
            <ArrowLeft />
          </IconButton>
        }
        title={
          <h1 className="cut text-title font-semibold">
            {modeTexts[mode].title}
            {/* Inside the heading, so that screen readers read the total together with the title. */}
            <span className="sr-only"> de {formatMoney(totalCents)}</span>
          </h1>
        }
        subtitle={joined(' · ', [
          countLabel(count, 'item', 'itens'),
          companies.length > 1 && company.name,
        ])}
        right={isDesktop && <KeyHints hasMethods={mode !== 'condicional'} />}
      />
    </>
  );
}

function KeyHints({ hasMethods }: { hasMethods: boolean }) {
  const keyClasses = 'border-0 bg-dark-3';
  return (
    <p className="flex items-center gap-1.5 pr-2 text-caption text-ink-3">
      {hasMethods && (
        <>
          <Kbd className={keyClasses}>1</Kbd> a <Kbd className={keyClasses}>9</Kbd>
          <span className="mr-3">forma</span>
        </>
      )}
      <Kbd className={keyClasses}>{isAppleDevice() ? '⌘' : 'Ctrl'}</Kbd>
      <Kbd className={keyClasses}>Enter</Kbd> concluir
    </p>
  );
}
