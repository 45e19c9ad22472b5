import { Drawer as Base } from '@base-ui/react/drawer';
import {
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import X from '~icons/ph/x';
import { IconButton } from '../buttons/IconButton.tsx';
import { cx } from '../lib/cx.ts';
import { unbrokenFigures } from '../lib/unbrokenFigures.ts';
import { addSheetLeaveSignal } from './leaveSignals.ts';
import { dismissOldSuccessToasts } from './toast.ts';
import { useRestoreFocusOnClose } from './useRestoreFocusOnClose.ts';
import { useScrim } from './useScrim.ts';

const widths = {
  sm: 'k:max-w-96',
  md: 'k:max-w-128',
  lg: 'k:max-w-168',
  xl: 'k:max-w-224',
};

/** Whoever taps twice on what opens a sheet doesn't want to close it. */
const doubleTapMs = 500;

export interface DrawerProps {
  open: boolean;
  /** The user asks to close, with false; the caller decides. */
  onOpenChange: (open: boolean) => void;
  /** It has closed and can no longer be seen. */
  onClosed?: (() => void) | undefined;
  title: ReactNode;
  description?: ReactNode;
  footer?: ReactNode;
  /** Title and close button are left to assistive technology. */
  hideTitle?: boolean | undefined;
  /** Neither a press outside nor a drag closes it: for unsaved work. */
  modalLocked?: boolean | undefined;
  /** Nothing in it moves when its content grows: for choices that bring further fields with them. */
  isSteady?: boolean | undefined;
  className?: string | undefined;
  children?: ReactNode;
  /** What takes the focus as it opens. By itself the sheet does, unless a field has `autoFocus`. */
  initialFocus?: RefObject<HTMLElement | null> | undefined;
  role?: 'dialog' | 'alertdialog' | undefined;
}

export interface SheetProps extends DrawerProps {
  size?: 'sm' | 'md' | 'lg' | 'xl' | undefined;
}

// Both forms are one tree of elements, so that typed text survives when a tablet is turned.
export function SheetPanel({
  isDialog,
  open,
  onOpenChange,
  onClosed,
  title,
  description,
  footer,
  size = 'md',
  hideTitle,
  modalLocked,
  isSteady,
  className,
  children,
  initialFocus,
  role = 'dialog',
}: SheetProps & { isDialog: boolean }) {
  // Closed when it first appears, so that it is also seen coming when it was opened before its code came.
  const [isReady, setReady] = useState(false);
  useEffect(() => setReady(true), []);
  const openedAt = useRef(0);
  useEffect(() => {
    if (open) openedAt.current = Date.now();
  }, [open]);
  // A question is part of the place where it is asked.
  const isPlace = open && role === 'dialog';
  useLayoutEffect(() => (isPlace ? addSheetLeaveSignal() : undefined), [isPlace]);
  useScrim(open && isReady);
  useEffect(() => {
    if (open && !isDialog) dismissOldSuccessToasts();
  }, [open, isDialog]);
  // Browsers take the focus out of what is inert only with the next frame: an Enter may come before.
  useLayoutEffect(() => {
    if (!open) document.querySelector<HTMLElement>('[inert] :focus')?.blur();
  }, [open]);
  const finalFocus = useRestoreFocusOnClose(open);
  const spokenDescription = typeof title === 'string' ? title : isDialog ? 'Diálogo' : 'Painel';

  return (
    <Base.Root
      open={open && isReady}
      disablePointerDismissal={modalLocked ?? false}
      onOpenChange={(next, details) => {
        const isSecondTap =
          details.reason === 'outside-press' && Date.now() < openedAt.current + doubleTapMs;
        if (isSecondTap || (modalLocked && details.reason === 'swipe')) details.cancel();
        else onOpenChange(next);
      }}
      onOpenChangeComplete={(isOpen) => !isOpen && onClosed?.()}
    >
      <Base.Portal>
        {/* Also over another sheet, which would seem one with it. As it goes, it still catches the second tap on
            a button that has closed the sheet: it is not meant for what lies below. */}
        <Base.Backdrop
          forceRender
          className="fixed inset-0 z-sheet bg-scrim backdrop-blur-[2px] transition-opacity duration-base ease-standard data-ending-style:pointer-events-auto! data-ending-style:opacity-0 data-starting-style:opacity-0"
        />
        <Base.Viewport
          className={cx('fixed inset-0 z-sheet flex', isDialog ? 'p-4' : 'items-end')}
          // Beside the sheet there is nothing to take the focus from its fields.
          onMouseDown={(event) => event.target === event.currentTarget && event.preventDefault()}
        >
          <Base.Popup
            role={role}
            initialFocus={initialFocus}
            finalFocus={finalFocus}
            // What is closed takes no press.
            inert={!open}
            className={cx(
              // Its corners also cut the scroll bar of a low window.
              'k:w-full k:bg-elevated k:text-ink k:shadow-float k:outline-none short:overflow-clip',
              isDialog
                ? `sheet-dialog k:m-auto k:rounded-3xl k:border k:border-line ${widths[size]}`
                : 'sheet-drawer k:rounded-t-3xl',
              isDialog && isSteady && 'k:mt-[calc(6vh-1rem)]',
              className,
            )}
          >
            <div
              data-base-ui-swipe-ignore={isDialog ? '' : undefined}
              className={cx(
                'flex flex-col short:scroll-pb-20 short:overflow-y-auto flattest:scroll-pb-0',
                isDialog ? 'max-h-[88vh]' : isSteady ? 'h-[92dvh]' : 'max-h-[92dvh]',
              )}
            >
              {!isDialog && (
                <div className="mx-auto mt-2.5 mb-0.5 h-1.5 w-10 shrink-0 rounded-full bg-line-strong" />
              )}
              <header
                className={hideTitle ? 'sr-only' : 'flex items-start gap-4 px-5 pt-4.5 pb-2.5'}
              >
                <div className="min-w-0 grow">
                  <Base.Title className="text-title font-semibold">{title}</Base.Title>
                  <Base.Description
                    className={description ? 'mt-0.5 text-label text-ink-2' : 'sr-only'}
                  >
                    {unbrokenFigures(description) || spokenDescription}
                  </Base.Description>
                </div>
                <Base.Close
                  render={<IconButton className="-mt-1 -mr-2 size-9" />}
                  aria-label="Fechar"
                >
                  <X />
                </Base.Close>
              </header>
              {/* With room above for the ring of a field that comes first. */}
              <Base.Content
                className={cx(
                  'min-h-0 grow overflow-y-auto px-5 pb-5 short:shrink-0 short:overflow-visible',
                  hideTitle ? 'pt-5' : 'pt-1',
                )}
              >
                {children}
              </Base.Content>
              {footer ? (
                <footer
                  className={cx(
                    'flex shrink-0 gap-2 border-t border-line px-5 short:sticky short:bottom-0 short:bg-elevated flattest:static',
                    isDialog
                      ? 'flex-wrap-reverse justify-end py-3.5'
                      : // Two buttons share a row while their texts fit, the main one takes what is left.
                        'flex-wrap pt-3 pb-[max(1.25rem,env(safe-area-inset-bottom))] *:grow *:last:grow-999 has-[>:nth-child(3)]:*:basis-full',
                  )}
                >
                  {footer}
                </footer>
              ) : (
                !isDialog && <div className="h-[env(safe-area-inset-bottom)] shrink-0" />
              )}
            </div>
          </Base.Popup>
        </Base.Viewport>
      </Base.Portal>
    </Base.Root>
  );
}
