// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { BrowserRouter, useNavigate } from 'react-router';
import { expect, test } from 'vitest';
import { useBackTarget } from './useBackTarget.ts';

test('back is the page before, or the parent of a page opened by its address', async () => {
  const { result } = renderHook(() => ({ back: useBackTarget('/produtos'), go: useNavigate() }), {
    wrapper: BrowserRouter,
  });
  expect(result.current.back).toBe('/produtos');
  await act(() => result.current.go('/produtos/novo'));
  expect(result.current.back).toBe(true);
});
