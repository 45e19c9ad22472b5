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
import { useFinalFocus } from './useFinalFocus.ts';
import { useScrimAttribute } from './useScrimAttribute.ts';

const widths = {
  sm: 'k:max-w-96',
  md: 'k:max-w-128',
  lg: 'k:max-w-168',
  xl: 'k:max-w-224',
};

/**
 * Time in milliseconds after opening in which a press outside doesn't close the sheet. Otherwise, a double tap on a
 * button would open the sheet and close it again.
 */
const doubleTapMs = 500;

export interface DrawerProps {
  open: boolean;
  /** Called with false when the user wants to close the sheet. The sheet only closes when the caller changes `open`. */
  onOpenChange: (open: boolean) => void;
  /** Called when the sheet has closed and its animation is over. */
  onClosed?: (() => void) | undefined;
  title: ReactNode;
  description?: ReactNode;
  footer?: ReactNode;
  /** Hides title and close button, except from screen readers. */
  hideTitle?: boolean | undefined;
  /** Whether the sheet stays open after a press outside or a swipe. Set while there is unsaved work. */
  modalLocked?: boolean | undefined;
  /** Keeps the sheet in place when its content grows, for choices that show further fields. */
  isSteady?: boolean | undefined;
  className?: string | undefined;
  children?: ReactNode;
  /**
   * Element that gets the focus when the sheet opens. Undefined: a field with `autoFocus`, or else the sheet itself.
   */
  initialFocus?: RefObject<HTMLElement | null> | undefined;
  role?: 'dialog' | 'alertdialog' | undefined;
}

export interface SheetProps extends DrawerProps {
  size?: 'sm' | 'md' | 'lg' | 'xl' | undefined;
}

// Dialog and drawer use the same elements, so that typed text isn't lost when a tablet is turned.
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
  // Rendered closed at first, so that the opening animation also plays when the sheet was opened before its code had
  // loaded.
  const [isReady, setReady] = useState(false);
  useEffect(() => setReady(true), []);
  const openedAt = useRef(0);
  useEffect(() => {
    if (open) openedAt.current = Date.now();
  }, [open]);
  // Only sheets get a leave signal of their own. A question to the user (`alertdialog`) gets none, because the user is
  // still on the page or sheet that asks the question.
  const isPlace = open && role === 'dialog';
  useLayoutEffect(() => (isPlace ? addSheetLeaveSignal() : undefined), [isPlace]);
  useScrimAttribute(open && isReady);
  useEffect(() => {
    if (open && !isDialog) dismissOldSuccessToasts();
  }, [open, isDialog]);
  // Browsers only remove the focus from inert elements in the next frame. Until then, Enter would press the focused
  // button again.
  useLayoutEffect(() => {
    if (!open) document.querySelector<HTMLElement>('[inert] :focus')?.blur();
  }, [open]);
  const finalFocus = useFinalFocus(open);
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
        {/* `forceRender` also darkens a sheet below this one. The backdrop still catches taps while it fades out.
            Otherwise, a double tap on the button that closes the sheet would also press something on the page
            below. */}
        <Base.Backdrop
          forceRender
          className="fixed inset-0 z-sheet bg-scrim backdrop-blur-[2px] transition-opacity duration-base ease-standard data-ending-style:pointer-events-auto! data-ending-style:opacity-0 data-starting-style:opacity-0"
        />
        <Base.Viewport
          className={cx('fixed inset-0 z-sheet flex', isDialog ? 'p-4' : 'items-end')}
          // A press beside the sheet must not take the focus from its fields.
          onMouseDown={(event) => event.target === event.currentTarget && event.preventDefault()}
        >
          <Base.Popup
            role={role}
            initialFocus={initialFocus}
            finalFocus={finalFocus}
            // While it closes, the sheet ignores presses and keys.
            inert={!open}
            className={cx(
              // On low windows the whole sheet scrolls. Clipping keeps its scroll bar within the round corners.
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
              {/* The padding above leaves room for the focus ring of a field at the top. */}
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
                      : // Two buttons share a row if their texts fit, and the main one takes the remaining width.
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
