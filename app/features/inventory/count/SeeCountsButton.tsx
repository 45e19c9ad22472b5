/*
 * Links to the list of stock counts, drawn as an outlined button through `asChild`.
 */
import { Button } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

export function SeeCountsButton() {
  return (
    <Button asChild variant="outline">
      <Link to={paths.stockCounts}>Ver contagens</Link>
    </Button>
  );
}
