/*
 * Shows the parts that frame a page, in two small previews, and below them the parts that show
 * progress or movement. The previews draw the same header, list, collapsibles and bottom bar, once
 * dark and once light, and share the chosen category. Below, `step` drives the stepper, and
 * `shows` exists only to restart the staggered list. The order data is sample text, and the list
 * rows have empty click handlers.
 */
import {
  AppHeader,
  BottomBar,
  Button,
  Collapsible,
  FadeIn,
  IconButton,
  Input,
  ListGroup,
  ListItem,
  PillTabs,
  StaggerItem,
  StaggerList,
  Stepper,
  Timeline,
} from '@torvi/ui';
import { useState } from 'react';
import ArrowLeft from '~icons/ph/arrow-left';
import Check from '~icons/ph/check-bold';
import DotsThreeVertical from '~icons/ph/dots-three-vertical-bold';
import Package from '~icons/ph/package-bold';
import SignOut from '~icons/ph/sign-out';
import Tag from '~icons/ph/tag';
import { Samples } from '../Samples.tsx';

export const title = 'Estrutura de página';

/**
 * Used twice: as the stepper's steps and as the items of the staggered list. There the names are
 * also React keys, so they must be unique.
 */
const orderSteps = ['Novo', 'Confirmado', 'Preparando', 'Enviado', 'Concluído'];

/**
 * The starting category `'all'` must be one of these values. It has no `count`, which shows a tab
 * without a number beside two with one.
 */
const categories = [
  { value: 'all', label: 'Todos' },
  { value: 'new', label: 'Novos', count: 4 },
  { value: 'sent', label: 'Enviados', count: 12 },
];

export default function Layout() {
  // Changed by clicking the stepper or the button below it. The button stops at 5, the number of
  // names in `orderSteps`: from 2 it gives 3, 4, 5 and then 5 again. That limit is written as a
  // number, so it has to be changed along with the list.
  const [step, setStep] = useState(2);
  // Held here and not in each preview, so choosing a tab in the dark header also changes the light
  // one.
  const [category, setCategory] = useState('all');
  // Counts presses of "Mostrar de novo" and is used as the `key` of `StaggerList`. A new key, say
  // 1 after 0, makes React discard the list and mount a fresh one, which lets its entrance run
  // again. Without the key, a press would only re-render the list already there.
  const [shows, setShows] = useState(0);

  // Each preview has a fixed height and scrolls by itself, so header and bottom bar can be seen
  // against moving content. It also sets `--bottom-nav-offset` to zero for everything inside it.
  // The two buttons in the bar follow the variant: `on-dark` and `accent` on dark, `outline` and
  // `primary` on light. In the timeline, the last entry has only a title and a time, to show one
  // without description, icon and tone.
  return (
    <>
      <div className="grid gap-6 lg:grid-cols-2">
        {(['dark', 'light'] as const).map((variant) => (
          <div
            key={variant}
            className="h-96 overflow-auto rounded-2xl border border-line bg-bg [--bottom-nav-offset:0px]"
          >
            <AppHeader
              variant={variant}
              title="Pedido #0415"
              subtitle="Catálogo online · 04/03/2025 09:58"
              left={
                <IconButton aria-label="Voltar">
                  <ArrowLeft />
                </IconButton>
              }
              right={
                <IconButton aria-label="Mais ações">
                  <DotsThreeVertical />
                </IconButton>
              }
            >
              <PillTabs
                className="mb-2 px-4"
                aria-label="Situação"
                variant={variant}
                value={category}
                onChange={setCategory}
                items={categories}
              />
            </AppHeader>
            <div className="grid gap-3 p-4">
              <ListGroup inset>
                <ListItem
                  leading={<Tag />}
                  title="Cupons"
                  subtitle="Descontos para suas clientes"
                  trailing="3"
                  onClick={() => {}}
                />
                <ListItem
                  leading={<Package />}
                  title="Sem seta"
                  chevron={false}
                  onClick={() => {}}
                />
                <ListItem leading={<SignOut />} title="Sair" danger onClick={() => {}} />
                <ListItem title="Desligado" disabled onClick={() => {}} />
              </ListGroup>
              <Collapsible title="Mais detalhes" subtitle="Fotos, estoque e variações">
                <Input aria-label="Marca" placeholder="Marca" />
              </Collapsible>
              <Collapsible title="Já aberto" defaultOpen>
                A curva ABC separa o que mais vende do que só ocupa espaço.
              </Collapsible>
            </div>
            <BottomBar inline variant={variant}>
              <Button variant={variant === 'dark' ? 'on-dark' : 'outline'} size="lg">
                Receber
              </Button>
              <Button
                variant={variant === 'dark' ? 'accent' : 'primary'}
                size="lg"
                className="grow"
              >
                Enviar pedido
              </Button>
            </BottomBar>
          </div>
        ))}
      </div>
      <div className="grid gap-6 rounded-2xl border border-line bg-surface p-4">
        <Stepper steps={orderSteps} current={step} onStepClick={setStep} />
        <Samples>
          <Button variant="soft" size="sm" onClick={() => setStep(Math.min(5, step + 1))}>
            Próxima etapa
          </Button>
          <Button variant="soft" size="sm" onClick={() => setShows(shows + 1)}>
            Mostrar de novo
          </Button>
        </Samples>
        <Timeline
          items={[
            {
              title: 'Em preparação',
              time: '04/03, 10:42',
              description: 'por Equipe Maré',
              icon: <Package />,
              tone: 'primary',
            },
            {
              title: 'Pagamento registrado',
              time: '04/03, 10:17',
              description: 'Pix: R$ 100,00',
              icon: <Check />,
              tone: 'success',
            },
            { title: 'Pedido recebido pelo catálogo', time: '04/03, 09:58' },
          ]}
        />
        <StaggerList key={shows} className="grid grid-cols-3 gap-2 sm:grid-cols-6">
          {orderSteps.map((name) => (
            <StaggerItem key={name} className="rounded-xl bg-surface-2 p-3 text-caption">
              {name}
            </StaggerItem>
          ))}
        </StaggerList>
        <FadeIn inView>Aparece quando se chega até aqui.</FadeIn>
      </div>
    </>
  );
}
