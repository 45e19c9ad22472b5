import { create } from 'zustand';

/** Picture of a product that is flying to the cart. */
export interface Flight {
  id: number;
  src: string | null;
  /** Name of the product. If it has no picture, its initials are shown. */
  name: string;
  /** Centre of the starting point, in pixels from the top left corner of the window. */
  from: { x: number; y: number };
}

interface FlightStore {
  /** Element at which the flights end, such as the cart icon. Null: no such element is on screen. */
  target: Element | null;
  flights: Flight[];
  /** Number of products added so far. Each change makes the cart icon bounce. */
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
