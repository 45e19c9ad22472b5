/*
 * Renders a titled card with one icon and text per note.
 */
import { Card, CardBody, CardHeader } from '@torvi/ui';
import Info from '~icons/ph/info';

interface NotesCardProps {
  title: string;
  /**
   * Texts must differ from one another, since each is its own React key. An empty list still shows
   * the card with its title.
   */
  notes: readonly string[];
}

/** Lists notes on how the figures of a report are calculated. */
export function NotesCard({ title, notes }: NotesCardProps) {
  return (
    <Card>
      <CardHeader title={title} />
      <CardBody>
        <ul className="grid gap-2.5 text-label text-ink-2">
          {notes.map((note) => (
            <li key={note} className="flex gap-2">
              <Info aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
              {note}
            </li>
          ))}
        </ul>
      </CardBody>
    </Card>
  );
}
