import { type FormEvent, type ReactNode, useRef } from 'react';

interface AuthFormProps {
  onSubmit: () => void | Promise<void>;
  children: ReactNode;
}

/** A short form that leaves all checks to its page. After a refusal the first wrong field is ready. */
export function AuthForm({ onSubmit, children }: AuthFormProps) {
  const form = useRef<HTMLFormElement>(null);

  async function submit(event: FormEvent) {
    event.preventDefault();
    await onSubmit();
    // The refusal is on screen a moment later. On a phone its field may be out of sight.
    setTimeout(() => form.current?.querySelector<HTMLElement>('[aria-invalid=true]')?.focus());
  }

  return (
    <form ref={form} noValidate className="grid gap-4.5" onSubmit={submit}>
      {children}
    </form>
  );
}
