import Check from '~icons/ph/check-bold';

export function CurrentStoreMark() {
  return <Check role="img" aria-label="Loja atual" className="size-4 text-primary-strong" />;
}
