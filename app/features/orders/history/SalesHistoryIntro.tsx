import {
  BottomBar,
  BottomSpacer,
  Button,
  cx,
  IlloCreditBook,
  scrollBehavior,
  useIsDesktop,
} from '@torvi/ui';
import { type ReactNode, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { SlideButtons } from '#core/page/SlideButtons.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowCounterClockwise from '~icons/ph/arrow-counter-clockwise-bold';
import Plus from '~icons/ph/plus-bold';
import Printer from '~icons/ph/printer-bold';

const slides: { title: string; text: string; picture: ReactNode }[] = [
  {
    title: 'Suas vendas num piscar de olhos',
    text: 'Veja quanto vendeu por dia, com o total do dia e as formas de pagamento de cada venda.',
    picture: <SalesChartSample />,
  },
  {
    title: 'Histórico de vendas',
    text: 'Um registro completo de todas as vendas: chega de vasculhar pilhas de anotações.',
    picture: <IlloCreditBook className="w-52" />,
  },
  {
    title: 'Cancele ou reimprima recibos',
    text: 'Errou uma venda? Cancele em segundos e o estoque volta sozinho. Precisa do comprovante? Reimprima ou envie o recibo pelo WhatsApp.',
    picture: <ReceiptSample />,
  },
];

/** Introduces the sales history to stores that haven't sold anything yet. */
export function SalesHistoryIntro() {
  const isDesktop = useIsDesktop();
  const navigate = useNavigate();
  const canSell = usePermission('sales.create');
  const sell = canSell && (
    <Button
      size="lg"
      leftIcon={<Plus />}
      className="max-lg:w-full"
      onClick={() => navigate(paths.sell)}
    >
      Adicionar venda
    </Button>
  );
  return (
    <PageScaffold title="Histórico">
      <Carousel />
      {isDesktop ? (
        <div className="mt-8 flex justify-center">{sell}</div>
      ) : (
        sell && (
          <>
            <BottomSpacer />
            <BottomBar>{sell}</BottomBar>
          </>
        )
      )}
    </PageScaffold>
  );
}

function Carousel() {
  const strip = useRef<HTMLDivElement>(null);
  const [current, setCurrent] = useState(0);

  function goTo(slide: number) {
    const next = Math.min(Math.max(slide, 0), slides.length - 1);
    strip.current?.scrollTo({ left: next * strip.current.clientWidth, behavior: scrollBehavior() });
    setCurrent(next);
  }

  return (
    <section
      aria-roledescription="carrossel"
      aria-label="Conheça o histórico de vendas"
      className="mx-auto max-w-136"
    >
      <div
        ref={strip}
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) =>
          setCurrent(Math.round(scrollLeft / Math.max(clientWidth, 1)))
        }
        className="flex snap-x snap-mandatory overflow-x-auto scrollbar-none"
      >
        {slides.map(({ title, text, picture }, at) => (
          // biome-ignore lint/a11y/useSemanticElements: a fieldset groups controls, and this has none
          <div
            key={title}
            role="group"
            aria-roledescription="slide"
            aria-label={`${at + 1} de ${slides.length}`}
            className="grid w-full shrink-0 snap-center justify-items-center gap-2 px-4 text-center"
          >
            <div className="grid h-60 w-full place-items-center">{picture}</div>
            <h2 className="text-heading font-semibold text-balance">{title}</h2>
            <p className="text-balance text-ink-2">{text}</p>
          </div>
        ))}
      </div>
      <SlideButtons
        variant="outline"
        current={current}
        count={slides.length}
        onGo={goTo}
        className="mt-5 justify-center gap-2"
      >
        <span aria-live="polite" className="mr-2 text-caption text-ink-2 tabular-nums">
          {current + 1}/{slides.length}
        </span>
      </SlideButtons>
    </section>
  );
}

const sampleDays = [38, 52, 44, 61, 30, 72, 58, 49, 66, 81, 55, 70, 92, 64];

function SalesChartSample() {
  return (
    <div className="w-72 rounded-2xl border border-line bg-surface p-4 text-left shadow-card">
      <p className="flex justify-between text-caption text-ink-2">
        Últimos 30 dias
        <span className="rounded-full bg-surface-2 px-2">Exemplo</span>
      </p>
      <p className="font-figures text-figure-xl font-semibold">R$ 8.640,00</p>
      <p className="text-caption text-ink-3">72 vendas · ticket médio R$ 120,00</p>
      <div
        role="img"
        aria-label="Gráfico de exemplo de vendas por dia"
        className="mt-3 flex h-18 items-end gap-1"
      >
        {sampleDays.map((height, day) => (
          <span
            // biome-ignore lint/suspicious/noArrayIndexKey: a day is its place
            key={day}
            style={{ height: `${height}%` }}
            className={cx(
              'grow rounded-t-sm',
              day === sampleDays.length - 2 ? 'bg-chart-1' : 'bg-primary-soft-2',
            )}
          />
        ))}
      </div>
    </div>
  );
}

function ReceiptSample() {
  return (
    <div className="relative w-48 rounded-xl border border-line bg-surface p-4 shadow-card">
      {[80, 60, 72, 48].map((width) => (
        <span
          key={width}
          style={{ width: `${width}%` }}
          className="mb-2.5 block h-2 rounded-full bg-surface-3"
        />
      ))}
      <p className="flex justify-between border-t border-dashed border-line-strong pt-2.5 text-label font-semibold">
        TOTAL <span>R$ 189,90</span>
      </p>
      <span className="absolute -top-4 -right-4 grid size-10 place-items-center rounded-full bg-primary text-on-primary">
        <Printer aria-hidden="true" className="size-5" />
      </span>
      <span className="absolute -bottom-4 -left-4 grid size-10 place-items-center rounded-full bg-accent text-on-accent">
        <ArrowCounterClockwise aria-hidden="true" className="size-5" />
      </span>
    </div>
  );
}
