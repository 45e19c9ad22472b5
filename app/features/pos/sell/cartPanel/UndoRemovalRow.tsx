/*
 * Renders a list item that reports a removed entry and offers to bring it back. It has no timer,
 * so the parent decides how long it stays and does the restoring in `onUndo`.
 */
import { Button } from '@torvi/ui';

interface UndoRemovalRowProps {
  text: string;
  onUndo: () => void;
}

export function UndoRemovalRow({ text, onUndo }: UndoRemovalRowProps) {
  return (
    <li className="flex animate-appear items-center gap-3 border-b border-line bg-surface-2 px-5 py-2.5 last:border-b-0">
      <p role="status" className="min-w-0 grow">
        <span className="block font-semibold">Removido</span>
        <span className="cut block text-caption text-ink-3">{text}</span>
      </p>
      <Button size="sm" variant="outline" onClick={onUndo}>
        Desfazer
      </Button>
    </li>
  );
}
