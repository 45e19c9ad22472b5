/*
 * Fixes the tone, size and text of a `Badge`, leaving callers only extra classes.
 */
import { Badge } from './Badge.tsx';

export function NewBadge({ className }: { className?: string | undefined }) {
  return (
    <Badge tone="new" size="sm" className={className}>
      Novo
    </Badge>
  );
}
