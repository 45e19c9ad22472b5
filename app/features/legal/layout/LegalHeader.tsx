/*
 * Draws the bar at the top of a legal document, for readers with or without a session.
 * `LegalLayout` passes in the current document, which only decides the link to highlight, while
 * `WayIn` reads the session itself. The links between documents disappear on narrow screens, where
 * the card and the footer of `LegalLayout` still lead to the other text.
 */
import { buttonClasses, cx, ThemeSwitch, Wordmark } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { appName } from '#core/platform/settings.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { type LegalDocument, legalDocuments } from './documents.ts';

export function LegalHeader({ current }: { current: LegalDocument }) {
  return (
    <header className="sticky top-0 z-header short:relative border-b border-line bg-glass pt-[env(safe-area-inset-top)] backdrop-blur-md print:static print:border-0">
      <div className="mx-auto flex h-16 max-w-page items-center gap-2 px-4 sm:px-6">
        <Link to="/" aria-label={`${appName}, página inicial`} className="touch-area">
          <Wordmark name={appName} className="text-heading" />
        </Link>
        <nav aria-label="Documentos" className="ml-6 flex gap-1 max-md:hidden print:hidden">
          {Object.entries(legalDocuments).map(([key, { path, shortLabel }]) => {
            // For `current` = 'privacy', the entry 'terms' gives false and 'privacy' gives true,
            // so a single link is highlighted and announced as the current page.
            const isCurrent = key === current;
            return (
              <Link
                key={key}
                to={path}
                aria-current={isCurrent ? 'page' : undefined}
                className={cx(
                  'touch-area rounded-md px-3 py-1.5 text-label transition-colors duration-fast',
                  isCurrent ? 'chosen-text bg-surface-2' : 'text-ink-2 hover:text-ink',
                )}
              >
                {shortLabel}
              </Link>
            );
          })}
        </nav>
        <div className="ml-auto flex items-center gap-2 print:hidden">
          <ThemeSwitch variant="icon" size="sm" />
          {/* The width is fixed, so that the header doesn't shift when the session has loaded and one of the links
              appears. */}
          <div className="flex min-w-30 justify-end">
            <WayIn />
          </div>
        </div>
      </div>
    </header>
  );
}

function WayIn() {
  const { me, isLoading } = useAuth();
  // While the session loads, `me` can't tell a visitor from a user. Without this check, someone
  // who is signed in could briefly see "Entrar".
  if (isLoading) return null;
  return me ? (
    <Link to={paths.home} className={buttonClasses({ variant: 'outline', size: 'sm' })}>
      Ir para o app
    </Link>
  ) : (
    <Link to={paths.login} className={buttonClasses({ variant: 'ghost', size: 'sm' })}>
      Entrar
    </Link>
  );
}
