/*
 * Shows one of two hints, chosen by `step`, with a button to dismiss them. It keeps no state: the
 * caller decides when it is there and when `onClose` removes it. The paragraph stays mounted while
 * its text changes, so that `aria-live` can announce the second hint.
 */
import { Button } from '@torvi/ui';
import Lightbulb from '~icons/ph/lightbulb-fill';

interface TutorialBannerProps {
  /**
   * `ProductArea` passes 2 once the sale has a line, and 1 again if it is emptied.
   */
  step: 1 | 2;
  onClose: () => void;
}

/** Guides a new store through its first sale. */
export function TutorialBanner({ step, onClose }: TutorialBannerProps) {
  return (
    <section
      data-theme="dark"
      aria-label="Primeira venda"
      className="mb-4 flex items-center gap-3 rounded-2xl bg-dark p-3 pl-4 max-sm:flex-wrap"
    >
      <Lightbulb aria-hidden="true" className="size-5 shrink-0 text-accent" />
      <p aria-live="polite" className="min-w-0 flex-1 text-label text-ink-2 [&>b]:text-ink">
        {step === 1 ? (
          <>
            <b>Passo 1:</b> toque em um produto para adicionar à venda. Se tiver cor ou tamanho,
            escolha e toque em Adicionar.
          </>
        ) : (
          <>
            <b>Passo 2:</b> toque em <b>Cobrar</b>, escolha a forma de pagamento e conclua. Depois
            dá para cancelar esta venda de teste em <b>Histórico</b>.
          </>
        )}
      </p>
      <Button size="sm" variant="accent" onClick={onClose} className="max-sm:ml-auto">
        Entendi
      </Button>
    </section>
  );
}
