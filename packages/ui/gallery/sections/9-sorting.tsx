/*
 * Demonstrates a list of five steps that the user can reorder. The list reports the old and new
 * positions, `moveItem` computes the new order, and the state update renders it.
 */
import { Card, IconButton, moveItem, SortableList } from '@torvi/ui';
import { useState } from 'react';
import DotsSixVertical from '~icons/ph/dots-six-vertical-bold';

export const title = 'Listas que se ordenam';

export default function Sorting() {
  // Each name is also its row's key, so two equal names would clash.
  const [steps, setSteps] = useState(['Novo', 'Confirmado', 'Preparando', 'Enviado', 'Concluído']);
  return (
    <Card className="max-w-empty overflow-visible">
      <SortableList
        items={steps}
        getKey={(step) => step}
        onReorder={(from, to) => setSteps(moveItem(steps, from, to))}
        renderItem={(step, { handleProps }) => (
          <div className="flex items-center gap-2 px-2 py-1.5">
            <IconButton {...handleProps} aria-label={`Arrastar ${step}`}>
              <DotsSixVertical />
            </IconButton>
            {step}
          </div>
        )}
      />
    </Card>
  );
}
