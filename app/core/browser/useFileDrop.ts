import { type DragEvent, useState } from 'react';

/** Takes files that are dropped on an element, and tells while some are held over it. */
export function useFileDrop(onFiles: (files: File[]) => void, disabled: boolean) {
  const [isOver, setOver] = useState(false);
  if (disabled) return [false, {}] as const;

  const handlers = {
    onDragOver(event: DragEvent) {
      if (!event.dataTransfer.types.includes('Files')) return;
      // Without this the browser opens the file in place of the page.
      event.preventDefault();
      setOver(true);
    },
    onDragLeave(event: DragEvent) {
      const isStillInside =
        event.relatedTarget instanceof Node && event.currentTarget.contains(event.relatedTarget);
      if (!isStillInside) setOver(false);
    },
    onDrop(event: DragEvent) {
      event.preventDefault();
      setOver(false);
      onFiles(Array.from(event.dataTransfer.files));
    },
  };
  return [isOver, handlers] as const;
}
