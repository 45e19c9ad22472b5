import { type Order, orderStatusMeta } from '@torvi/contracts';
import { Stepper } from '@torvi/ui';
import { progressSteps } from './progressSteps.ts';

export function OrderProgress({ order }: { order: Order }) {
  const steps = progressSteps(order);
  const isDone = order.status === 'completed';
  return (
    <Stepper
      className="narrow:-mx-3"
      steps={steps.map((step) => orderStatusMeta[step].short)}
      current={isDone ? steps.length : Math.max(steps.indexOf(order.status), 0)}
    />
  );
}
