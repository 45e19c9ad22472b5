import { create } from 'zustand';

/** A picture on its way from a product to the cart. */
export interface Flight {
  id: number;
  src: string | null;
  /** Stands in for the picture with its initials. */
  name: string;
  /** The middle of where it starts, in pixels of the window. */
  from: { x: number; y: number };
}

interface FlightStore {
  /** What stands for the cart: flights end there. */
  target: Element | null;
  flights: Flight[];
  /** Grows with every product added, and makes the target bump. */
  pulse: number;
  setTarget: (target: Element | null) => void;
  done: (id: number) => void;
}

export const useFlightStore = create<FlightStore>()((set) => ({
  target: null,
  flights: [],
  pulse: 0,
  setTarget: (target) => set({ target }),
  done: (id) => set(({ flights }) => ({ flights: flights.filter((flight) => flight.id !== id) })),
}));
