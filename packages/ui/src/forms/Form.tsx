import { type ReactNode, type SubmitEvent, useEffect, useRef } from 'react';
import { cx } from '../lib/cx.ts';

interface FormProps {
  /** For a button outside: `<Button type="submit" form={id}>`. */
  id?: string | undefined;
  onSubmit: () => unknown;
  /** Its fields rest until the answer is there, and nothing is sent twice. */
  isSending?: boolean | undefined;
  className?: string | undefined;
  children: ReactNode;
}

/**
 * Fields that are sent together. After a refusal the first field at fault has the focus, otherwise it stays where it
 * was.
 */
export function Form({ id, onSubmit, isSending = false, className, children }: FormProps) {
  const form = useRef<HTMLFormElement>(null);
  /** Where the user was when the form was sent, until they go on. */
  const sentFrom = useRef<HTMLElement | null>(null);
  const wasInForm = useRef(false);
  /** Where the user last did something in the form. */
  const lastUsed = useRef<HTMLElement>(null);
  /** A second press may come before the first one is drawn. */
  const wasJustSent = useRef(false);

  function submit(event: SubmitEvent) {
    event.preventDefault();
    // A sheet over a form lies inside of it for React.
    event.stopPropagation();
    if (isSending || wasJustSent.current) return;
    wasJustSent.current = true;
    sentFrom.current = document.activeElement as HTMLElement | null;
    wasInForm.current = form.current?.contains(sentFrom.current) ?? false;
    // Only keys need it again: on a phone it would bring the keyboard up.
    if (!sentFrom.current?.matches(':focus-visible')) lastUsed.current = null;
    onSubmit();
    setTimeout(() => {
      wasJustSent.current = false;
    });
  }

  // Not only when sending ends: the faults may be drawn later, or be found without sending.
  useEffect(() => {
    if (isSending || !sentFrom.current) return;
    const atFault = form.current?.querySelector<HTMLElement>('[aria-invalid=true]');
    if (atFault) {
      sentFrom.current = null;
      atFault.scrollIntoView({ block: 'center' });
      atFault.focus({ preventScroll: true });
    } else if (document.activeElement === document.body) {
      // Resting fields lose the focus. Where others have taken their place, the first one goes on.
      const first = () => form.current?.querySelector<HTMLElement>('input, textarea, select');
      if (sentFrom.current.isConnected) sentFrom.current.focus();
      else if (wasInForm.current) first()?.focus();
      else {
        // A bar that left once all was saved: the page must not jump.
        lastUsed.current?.focus({ preventScroll: true });
        sentFrom.current = null;
      }
    }
  });
  const noteUse = () => {
    lastUsed.current = document.activeElement as HTMLElement | null;
  };
  const goOn = () => {
    sentFrom.current = null;
  };

  return (
    <form
      id={id}
      ref={form}
      noValidate
      onSubmit={submit}
      onChange={noteUse}
      onClick={noteUse}
      onKeyDown={goOn}
      onPointerDownCapture={goOn}
    >
      <div inert={isSending} className={cx('k:grid k:grid-cols-1 k:gap-4', className)}>
        {children}
      </div>
    </form>
  );
}
