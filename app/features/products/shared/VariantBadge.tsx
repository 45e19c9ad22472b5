import { Badge } from '@torvi/ui';

/** The colour and size of a product. Long ones take two lines. */
export const VariantBadge = ({ name }: { name: string }) => (
  <Badge className="h-auto min-h-6 max-w-full rounded-xl py-0.5 whitespace-normal">{name}</Badge>
);
