import { cx, Spoken } from '@torvi/ui';
import type { Activity } from './useOrderActivity.ts';

const looks = {
  created: { classes: 'border-primary bg-primary-soft', text: 'Pedido novo, chegou agora.' },
  paid: { classes: 'border-success bg-success-soft', text: 'Pagamento recebido agora.' },
};

/** Highlights an order that has just arrived or been paid, and announces this to screen readers. */
export function ActivityHighlight({ kind }: { kind: Activity | undefined }) {
  if (!kind) return null;
  const { classes, text } = looks[kind];
  return (
    <>
      <span
        aria-hidden="true"
        className={cx(
          'pointer-events-none absolute inset-0 animate-announce rounded-[inherit] border-l-3',
          classes,
        )}
      />
      <Spoken>{text}</Spoken>
    </>
  );
}
