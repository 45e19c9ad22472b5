import { Toast } from '@base-ui/react/toast';
import { type FocusEvent, type MouseEvent, type ReactNode, useEffect, useRef } from 'react';
import CheckCircle from '~icons/ph/check-circle-fill';
import Info from '~icons/ph/info-fill';
import Warning from '~icons/ph/warning-fill';
import X from '~icons/ph/x-bold';
import XCircle from '~icons/ph/x-circle-fill';
import { Button } from '../buttons/Button.tsx';
import { IconButton } from '../buttons/IconButton.tsx';
import { useIsDesktop } from '../device/media.ts';
import { cx } from '../lib/cx.ts';
import { connectToastOutlet, type ToastKind, type ToastRequest, usualToastMs } from './toast.ts';

/** Key that moves the focus to the toasts. F6 does the same, except on screens that use F6 for something else. */
const toastKey = 'F9';

export type ToastPosition = 'top-center' | 'top-right';

const manager = Toast.createToastManager<ToastRequest>();

const icons: Record<ToastKind, ReactNode> = {
  plain: null,
  success: <CheckCircle className="text-success" />,
  error: <XCircle className="text-danger" />,
  warning: <Warning className="text-warning" />,
  info: <Info className="text-info" />,
};

// Positions of the toasts, below the page's header, tabs and search field. `top-center` moves to the top edge while a
// sheet is open, and on low screens. For `top-right`, a screen can set another position in the CSS variable `--toasts`.
const places: Record<ToastPosition, string> = {
  'top-center':
    'inset-x-0 top-[calc(10.5rem+env(safe-area-inset-top))] mx-auto in-data-scrim:top-2 short:top-2',
  'top-right':
    '[inset:var(--toasts,12.25rem_1rem_auto_auto)] in-data-scrim:[inset:12.25rem_1rem_auto_auto]',
};

export function ToastList({ position }: { position: ToastPosition }) {
  const isDesktop = useIsDesktop();
  useEffect(() => {
    // Screen readers only announce changes within an element that they know already. So the first toast is added a
    // moment after its container.
    const timer = setTimeout(
      () => connectToastOutlet({ show, dismiss: (id) => manager.close(id) }),
      100,
    );
    return () => {
      clearTimeout(timer);
      connectToastOutlet(null);
    };
  }, []);

  useEffect(() => {
    /**
     * Makes `toastKey` work like F6, the only key that Base UI listens for. Base UI would also react to an F6 that the
     * screen has already used, so that event is stopped.
     */
    const translateKey = (event: KeyboardEvent) => {
      if (event.key === 'F6' && event.defaultPrevented) event.stopPropagation();
      if (event.key === toastKey) Object.defineProperty(event, 'key', { value: 'F6' });
    };
    document.addEventListener('keydown', translateKey);
    return () => document.removeEventListener('keydown', translateKey);
  }, []);

  // Element that had the focus before the user went to the toasts. It gets the focus back when a button of a toast is
  // pressed, since that toast disappears.
  const before = useRef<HTMLElement>(null);
  const remember = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!currentTarget.contains(relatedTarget)) before.current = relatedTarget as HTMLElement;
  };
  const goBack = ({ target }: MouseEvent) => {
    if ((target as Element).closest('button')) before.current?.focus({ preventScroll: true });
  };

  return (
    // On a phone, several messages would cover a sheet's title and first field. The older ones come back later.
    <Toast.Provider toastManager={manager} limit={isDesktop ? 4 : 1} timeout={usualToastMs}>
      <Toast.Portal>
        <Toast.Viewport
          aria-label={`Avisos (${toastKey})`}
          onFocusCapture={remember}
          onClickCapture={goBack}
          className={cx(
            'fixed z-toast flex w-[min(22.25rem,calc(100vw-2rem))] flex-col gap-2 outline-none print:hidden',
            places[position],
          )}
        >
          <Toasts />
        </Toast.Viewport>
      </Toast.Portal>
    </Toast.Provider>
  );
}

function show(request: ToastRequest) {
  const { id, title, description, duration = usualToastMs, onClose } = request;
  manager.add({
    id,
    title: shortenNames(title),
    description: description && shortenNames(description),
    timeout: Number.isFinite(duration) ? duration : 0,
    onClose,
    data: request,
  });
}

/** Shortens long names in quotation marks, so that the rest of the message fits. */
const shortenNames = (text: string) => text.replace(/(["“])([^"”]{24})[^"”]{2,}(["”])/g, '$1$2…$3');

function Toasts() {
  const { toasts } = Toast.useToastManager<ToastRequest>();
  return toasts.map((toast) => {
    const { kind = 'plain', action, cancel } = toast.data ?? {};
    // Errors, warnings and hints are shown in full, other toasts with up to three lines each for title and description.
    const isBrief = kind === 'plain' || kind === 'success';
    const textClasses = isBrief && 'line-clamp-3 narrow:line-clamp-none';
    const choose = (choice: { onClick: () => void }) => () => {
      choice.onClick();
      manager.close(toast.id);
    };
    const choices = (
      <>
        {cancel && (
          <Button variant="link" className="text-ink-2" onClick={choose(cancel)}>
            {cancel.label}
          </Button>
        )}
        {action && (
          <Button variant="link" className="text-label" onClick={choose(action)}>
            {action.label}
          </Button>
        )}
      </>
    );
    return (
      <Toast.Root
        key={toast.id}
        toast={toast}
        swipeDirection={['up', 'right']}
        className="toast-card rounded-xl border border-line bg-elevated text-ink shadow-float data-limited:hidden"
      >
        <Toast.Content className="flex items-start gap-2.5 py-3 pr-1.5 pl-3.5 text-label">
          {icons[kind] && (
            <span className="[&_svg]:size-5" aria-hidden="true">
              {icons[kind]}
            </span>
          )}
          <div className="min-w-0 grow wrap-anywhere">
            <Toast.Title className={cx('font-semibold', textClasses)} />
            {toast.description && (
              <div className="flex items-end gap-x-2.5 narrow:flex-wrap">
                <Toast.Description className={cx('grow text-caption text-ink-3', textClasses)} />
                {choices}
              </div>
            )}
          </div>
          {!toast.description && choices}
          <Toast.Close
            aria-label="Fechar aviso"
            aria-hidden={false} // Base UI hides this button while toasts are stacked, but here every toast is fully visible.
            render={<IconButton size="sm" className="-my-1.5 text-ink-3 [&_svg]:size-3.5" />}
          >
            <X />
          </Toast.Close>
        </Toast.Content>
      </Toast.Root>
    );
  });
}
