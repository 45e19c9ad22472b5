// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { StatsOnboarding } from './StatsOnboarding.tsx';

beforeEach(() => void render(<StatsOnboarding />));
afterEach(cleanup);

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
/** Checks that this slide is the only one that can be reached, and that it is announced to screen readers. */
function expectSlide(slide: string) {
  // Slides out of view are hidden from screen readers, so finding them takes the hidden option.
  const slides = screen.getAllByRole('group', { hidden: true });
  const reachable = slides.filter((group) => !group.hasAttribute('inert'));
  // Without that option, the query throws unless exactly one slide is exposed. This proves that
  // aria-hidden and inert agree.
  expect(reachable).toEqual([screen.getByRole('group')]);
  expect(reachable[0]?.getAttribute('aria-label')).toBe(slide);
  expect(screen.getByText(`Slide ${slide}`).getAttribute('aria-live')).toBe('polite');
}

test('buttons and arrow keys lead through the slides and stop at both ends', () => {
  expectSlide('1 de 5: Performance de vendas');
  expect(button('Anterior').disabled).toBe(true);
  fireEvent.click(button('Próximo'));
  expectSlide('2 de 5: Ranking de clientes');

  // The first button is the one that goes back; the entries after it start with the dots. The
  // fourth dot leads to slide 4, so one more step reaches the end.
  const [, ...dots] = screen.getAllByRole('button', { hidden: true });
  fireEvent.click(dots[3] as HTMLElement);
  // fireEvent.click doesn't move the focus as a real click can, so the button is focused by hand.
  button('Próximo').focus();
  fireEvent.click(button('Próximo'));
  expectSlide('5 de 5: Fluxo de caixa');
  expect(button('Próximo').disabled).toBe(true);

  // Keys go to whatever has the focus. After the last slide is reached, that must be within the
  // carousel, or its key handler wouldn't see them.
  const press = (key: string, held = {}) =>
    fireEvent.keyDown(document.activeElement ?? document.body, { key, ...held });
  // Neither key may move the carousel: the first would pass the end, the second is held with Alt.
  press('ArrowRight');
  press('ArrowLeft', { altKey: true });
  expectSlide('5 de 5: Fluxo de caixa');
  press('ArrowLeft');
  expectSlide('4 de 5: Melhores vendedores');
});

test('a swipe moves one slide, a tap or a pinch none', () => {
  function swipe(from: number, to: number, fingers = 1) {
    const touches = Array.from({ length: fingers }, () => ({ clientX: from }));
    fireEvent.touchStart(screen.getByRole('group'), { touches });
    fireEvent.touchEnd(screen.getByRole('group'), { changedTouches: [{ clientX: to }] });
  }
  // 30 pixels are below the minimum of 40, and the 100 pixels that follow are made with two
  // fingers.
  swipe(200, 170);
  swipe(200, 100, 2);
  expectSlide('1 de 5: Performance de vendas');
  // Moving 50 pixels to the left shows the next slide, and the same distance to the right goes
  // back.
  swipe(200, 150);
  expectSlide('2 de 5: Ranking de clientes');
  swipe(150, 200);
  expectSlide('1 de 5: Performance de vendas');
});
