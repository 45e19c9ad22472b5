import { createContext, useContext } from 'react';

/** Colour of page headers: light on the desktop layout, dark on narrow ones. */
type HeaderTone = 'light' | 'dark';

export const HeaderToneContext = createContext<HeaderTone>('dark');
export const useHeaderTone = () => useContext(HeaderToneContext);
