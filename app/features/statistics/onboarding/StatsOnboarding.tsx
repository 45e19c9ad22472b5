/*
 * Shows a carousel of example charts with a heading and an optional action above it. One index
 * drives the position of the track, the reachable slide, the buttons and the announcement for
 * screen readers. Buttons, arrow keys and swipes all change it through goTo, which keeps it within
 * the list and looks after the focus. The previews are static and hidden from screen readers,
 * which get the title and text of the slide instead.
 */
import { Badge, Card, hasModifier } from '@torvi/ui';
import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { SlideButtons } from '#core/page/SlideButtons.tsx';
import { CashPreview } from './CashPreview.tsx';
import { CustomersPreview } from './CustomersPreview.tsx';
import { SalesPreview } from './SalesPreview.tsx';
import { SellersPreview } from './SellersPreview.tsx';

/**
 * The text is the key of a slide and must be unique; the title can't be, since two slides share
 * one.
 */
const slides: readonly { title: string; text: string; preview: ReactNode }[] = [
  {
    title: 'Performance de vendas',
    text: 'Gráficos de lucro, faturamento e ticket médio para acompanhar o ritmo da sua loja.',
    preview: <SalesPreview />,
  },
  {
    title: 'Ranking de clientes',
    text: 'Curva ABC de clientes por faturamento: descubra quem traz mais dinheiro para a loja.',
    preview: <CustomersPreview by="revenue" />,
  },
  {
    title: 'Ranking de clientes',
    text: 'Curva ABC de clientes por volume de pedidos: veja quem compra com mais frequência.',
    preview: <CustomersPreview by="orders" />,
  },
  {
    title: 'Melhores vendedores',
    text: 'Distribuição percentual de vendas por operador em gráfico de rosca.',
    preview: <SellersPreview />,
  },
  {
    title: 'Fluxo de caixa',
    text: 'Demonstrativo de entradas, saídas e fluxo de caixa líquido.',
    preview: <CashPreview />,
  },
];
/**
 * Index of the last slide, one less than the count: 4 for five slides.
 */
const last = slides.length - 1;

/** Minimum length of a swipe in pixels. Shorter movements are taps or the start of a scroll. */
const swipePixels = 40;

/** Shows examples of the statistics to a shop without sales. */
export function StatsOnboarding({ action }: { action?: ReactNode }) {
  // Counts from 0, while the labels that users see and hear add 1.
  const [current, setCurrent] = useState(0);
  // The section has a tabIndex of −1, so code can focus it although the Tab key skips it.
  const carousel = useRef<HTMLElement>(null);
  // Horizontal position where a one-finger touch began, or undefined when there is none to measure
  // from. A ref is enough because nothing on screen depends on it.
  const touchedAt = useRef<number>(undefined);

  function goTo(slide: number) {
    // Steps beyond either end stay on the slide there: on the last of five, index 5 becomes 4.
    // Callers can therefore pass current + 1 or current − 1 unchecked.
    const next = Math.min(Math.max(slide, 0), last);
    // On the first and last slide, the pressed button is disabled. The focus moves to the carousel before that, or the
    // arrow keys would stop working.
    if (next === 0 || next === last) carousel.current?.focus({ preventScroll: true });
    setCurrent(next);
  }

  function moveByKey(event: KeyboardEvent) {
    // Combinations such as Alt and the left arrow have their own meaning in browsers and are left
    // to them.
    if (hasModifier(event)) return;
    if (event.key === 'ArrowRight') goTo(current + 1);
    if (event.key === 'ArrowLeft') goTo(current - 1);
  }

  // Ends a touch at the given position and moves one slide if the finger went far enough, however
  // long the swipe was.
  function endTouch(x: number | undefined) {
    // Without a starting position, the end is measured against itself. The distance is then 0 and
    // nothing moves, which is how pinches are ignored.
    const way = (x ?? 0) - (touchedAt.current ?? x ?? 0);
    // Forgets the start, so that lifting another finger afterwards isn't measured against it.
    touchedAt.current = undefined;
    // The content follows the finger, so the sign is reversed: from 200 to 150 the distance is
    // −50, its sign −1, and the index grows by one. Exactly 40 pixels don't count yet.
    if (Math.abs(way) > swipePixels) goTo(current - Math.sign(way));
  }

  // Slides sit side by side, each as wide as the track, so moving the track by −100% per index
  // shows the current one: index 2 gives −200%. The others stay rendered for the transition, and
  // inert keeps focus and clicks out of them.
  return (
    <div className="mx-auto grid max-w-136 animate-rise grid-cols-1 gap-5 motion-reduce:animate-none lg:max-w-216">
      <header className="text-center">
        <h2 className="text-balance text-heading font-semibold">Suas estatísticas aparecem aqui</h2>
        <p className="mt-1 text-balance text-ink-2">
          Registre vendas e acompanhe tudo em gráficos simples de entender.
        </p>
        {action && <div className="mt-4">{action}</div>}
      </header>
      <section
        ref={carousel}
        tabIndex={-1}
        aria-roledescription="carrossel"
        aria-label="Funcionalidades das estatísticas"
        onKeyDown={moveByKey}
        className="rounded-2xl"
      >
        <Card className="overflow-clip">
          <div
            onTouchStart={({ touches }) => {
              // A second finger makes this run again with two touches and clears the start, which
              // turns a swipe that becomes a pinch into no swipe.
              touchedAt.current = touches.length === 1 ? touches[0]?.clientX : undefined;
            }}
            onTouchEnd={({ changedTouches }) => endTouch(changedTouches[0]?.clientX)}
            style={{ translate: `${-100 * current}%` }}
            className="flex touch-pan-y touch-pinch-zoom transition-[translate] duration-300 ease-out motion-reduce:transition-none"
          >
            {slides.map(({ title, text, preview }, at) => (
              // biome-ignore lint/a11y/useSemanticElements: a fieldset groups controls, and this has none
              <div
                key={text}
                role="group"
                aria-roledescription="slide"
                aria-label={`${at + 1} de ${slides.length}: ${title}`}
                aria-hidden={at !== current}
                inert={at !== current}
                className="flex w-full shrink-0 flex-col gap-4 p-4 sm:p-5 lg:flex-row lg:items-stretch lg:gap-8 lg:p-6"
              >
                <div className="lg:w-72 lg:shrink-0 lg:self-center">
                  <p className="mb-3 flex items-center gap-2">
                    <Badge tone="primary" className="tabular-nums">
                      {at + 1}/{slides.length}
                    </Badge>
                    <span className="text-micro font-semibold text-ink-3 uppercase">Exemplo</span>
                  </p>
                  <h3 className="text-title font-semibold lg:text-heading">{title}</h3>
                  <p className="mt-1 text-pretty text-ink-2">{text}</p>
                </div>
                <div
                  aria-hidden="true"
                  className="grid min-w-0 grow grid-cols-1 content-center gap-4 rounded-xl bg-surface-2 p-3.5 sm:p-5 lg:min-h-80"
                >
                  {preview}
                </div>
              </div>
            ))}
          </div>
          <SlideButtons
            size="lg"
            current={current}
            count={slides.length}
            onGo={goTo}
            className="justify-between border-t border-line p-2"
          />
        </Card>
        <p aria-live="polite" className="sr-only">
          Slide {current + 1} de {slides.length}: {slides[current]?.title}
        </p>
      </section>
    </div>
  );
}
