import { Badge } from '@torvi/ui';

/** Shows the name of a variant. Long names wrap onto several lines. */
export const VariantBadge = ({ name }: { name: string }) => (
  <Badge className="h-auto min-h-6 max-w-full rounded-xl py-0.5 whitespace-normal">{name}</Badge>
);
