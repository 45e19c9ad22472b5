/*
 * Renders a small inline badge that marks a form label as AI-written, or nothing at all when show
 * is false.
 */
import { Badge } from '@torvi/ui';
import Sparkle from '~icons/ph/sparkle-fill';

export function AiFieldBadge({ show }: { show: boolean }) {
  if (!show) return null;
  return (
    <Badge tone="primary" size="sm" className="ml-1.5 animate-appear align-text-bottom">
      <Sparkle aria-hidden="true" />
      IA
    </Badge>
  );
}
