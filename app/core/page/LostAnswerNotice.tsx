import { Notice } from '@torvi/ui';

/** Stands where a button waits to know whether its last press came through. */
export function LostAnswerNotice() {
  return (
    <Notice ref={showWhole} tone="warning" role="alert">
      A resposta do servidor se perdeu. Estamos conferindo se o registro chegou: aguarde antes de
      tentar de novo.
    </Notice>
  );
}

/** It may lie out of sight, below what was typed. */
const showWhole = (notice: HTMLElement | null) => notice?.scrollIntoView({ block: 'nearest' });
