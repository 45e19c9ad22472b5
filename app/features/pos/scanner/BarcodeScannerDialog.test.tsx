// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test, vi } from 'vitest';
import { BarcodeScannerDialog } from './BarcodeScannerDialog.tsx';

/**
 * Holds the latest onRead that the dialog gave to the camera, so that a test can report codes
 * without a real camera.
 */
const camera = vi.hoisted(() => ({ onRead: (_code: string) => {} }));
vi.mock('#core/barcode/BarcodeCamera.tsx', () => ({
  BarcodeCamera(props: typeof camera) {
    camera.onRead = props.onRead;
    return null;
  },
}));

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

function openScanner(continuous?: boolean) {
  const onDetect = vi.fn();
  const onOpenChange = vi.fn();
  render(<BarcodeScannerDialog {...{ open: true, onOpenChange, onDetect, continuous }} />);
  return { onOpenChange, codes: () => onDetect.mock.calls.flat() };
}

test('a code held before the camera counts every 1.8 s, another one at once', () => {
  const now = vi.spyOn(performance, 'now');
  const { codes, onOpenChange } = openScanner();
  // A is held in view except at 1000 ms, when B is read. A counts at 0, B at 1000, A again at 1200
  // because the code changed, and once more at 3000, 1800 ms later. The next one would come after
  // the loop ends.
  for (let time = 0; time <= 4000; time += 200) {
    now.mockReturnValue(time);
    act(() => camera.onRead(time === 1000 ? 'B' : 'A'));
  }
  expect(codes()).toEqual(['A', 'B', 'A', 'A']);
  expect(onOpenChange).not.toHaveBeenCalled();
});

test('typed codes count every time, and a single one closes the scanner', async () => {
  const { codes, onOpenChange } = openScanner(false);
  // Types slowly, because faster keys would count as a barcode reader.
  const fingers = userEvent.setup({ delay: 60 });
  await fingers.type(screen.getByRole('textbox'), ' 789 {Enter}');
  expect(codes()).toEqual(['789']);
  expect(onOpenChange).toHaveBeenCalledWith(false);
  // The dialog is still open, because onOpenChange is a mock. The same code counts again without a
  // pause, and the blank entry after it counts for nothing.
  await fingers.type(screen.getByRole('textbox'), '789{Enter} {Enter}');
  expect(codes()).toEqual(['789', '789']);
});
