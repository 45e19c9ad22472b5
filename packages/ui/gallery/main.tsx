import '@torvi/ui/theme.css';
import {
  ConfirmProvider,
  loadMenus,
  loadSheets,
  loadSpringEasings,
  preventKeyRepeat,
  restoreLostFocus,
  ThemeSwitch,
  Toaster,
  Wordmark,
} from '@torvi/ui';
import { type ComponentType, StrictMode } from 'react';
import { createRoot } from 'react-dom/client';

/**
 * Sections of the gallery: each file in `sections` exports a title and a component that shows one group of components.
 */
const sections = import.meta.glob<{ title: string; default: ComponentType }>('./sections/*.tsx', {
  eager: true,
});

function Gallery() {
  return (
    <main className="mx-auto grid max-w-page gap-10 p-4 md:p-8">
      <header className="flex flex-wrap items-center justify-between gap-3">
        <Wordmark className="text-greeting" />
        <ThemeSwitch />
      </header>
      {Object.entries(sections).map(([file, { title, default: Section }]) => (
        <section key={file} className="grid gap-4">
          <h2 className="text-heading font-semibold">{title}</h2>
          <Section />
        </section>
      ))}
    </main>
  );
}

loadSpringEasings();
restoreLostFocus();
preventKeyRepeat();
// Menus and sheets are separate chunks. The app loads them in the background; the gallery waits for them.
await Promise.all([loadMenus(), loadSheets()]);

const root = document.getElementById('root');
if (root) {
  createRoot(root).render(
    <StrictMode>
      <ConfirmProvider>
        <Gallery />
        <Toaster position="top-right" />
      </ConfirmProvider>
    </StrictMode>,
  );
}
