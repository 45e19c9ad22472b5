import { Badge } from '@torvi/ui';

/** The values of a template, to be seen only. */
export function ValueChips({ values }: { values: readonly string[] }) {
  return (
    <span className="mt-1.5 flex flex-wrap gap-1">
      {values.map((value) => (
        <Badge key={value} className="max-w-full">
          <span className="cut">{value}</span>
        </Badge>
      ))}
    </span>
  );
}
