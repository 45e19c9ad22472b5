import { Spinner } from '../buttons/Spinner.tsx';

export function PageLoader({ label = 'Carregando...' }: { label?: string | undefined }) {
  return (
    <div
      role="status"
      className="flex min-h-[40vh] animate-appear flex-col items-center justify-center gap-3 text-label text-ink-3"
    >
      <Spinner className="size-6 text-primary" />
      {label}
    </div>
  );
}
