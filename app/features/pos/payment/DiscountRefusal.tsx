import Warning from '~icons/ph/warning-circle-fill';

/** Lines may have been taken out since the discount was given. */
export function DiscountRefusal({ reason }: { reason: string | undefined }) {
  return (
    reason && (
      <div role="alert" className="flex gap-2 rounded-xl bg-danger-soft p-3.5 text-danger">
        <Warning aria-hidden="true" className="mt-px size-5 shrink-0" />
        <div>
          <p className="font-semibold">Desconto da venda</p>
          <p>{reason}</p>
        </div>
      </div>
    )
  );
}
