/*
 * Renders the "Criar com IA" button, as a full button or as a header icon, and renders nothing
 * while the AI is unavailable.
 */
import { Button } from '@torvi/ui';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { useHeaderTone } from '#core/page/headerTone.ts';
import Sparkle from '~icons/ph/sparkle-fill';
import type { AiState } from './useAiState.ts';

interface AiAssistButtonProps {
  state: AiState;
  onClick: () => void;
  /** True: shows only the icon, for headers with little room. */
  compact?: boolean | undefined;
}

export function AiAssistButton({ state, onClick, compact }: AiAssistButtonProps) {
  // The tone is read before the early returns, because React needs the same hooks in the same
  // order on each render.
  const isDark = useHeaderTone() === 'dark';
  const label = 'Criar com IA';
  if (state === 'unavailable') return null;
  if (compact) return <HeaderAction icon={<Sparkle />} label={label} onClick={onClick} />;
  return (
    <Button
      size="sm"
      variant={isDark ? 'on-dark' : 'soft'}
      leftIcon={<Sparkle aria-hidden="true" />}
      onClick={onClick}
    >
      {label}
    </Button>
  );
}
