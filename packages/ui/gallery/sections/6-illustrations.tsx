/*
 * Shows each illustration in a grid, with its component name as the caption.
 */
import {
  IlloAddressBook,
  IlloBoxes,
  IlloCashRegister,
  IlloChart,
  IlloChecklist,
  IlloCoupons,
  IlloCreditBook,
  IlloOffline,
  IlloOpenBox,
  IlloSuccess,
  IlloTeam,
  IlloWallet,
} from '@torvi/ui';
import { Sample } from '../Samples.tsx';

export const title = 'Ilustrações';

/**
 * Shorthand properties turn the imported names into keys, and the keys into captions. An
 * illustration appears only once it is both imported and listed here.
 */
const scenes = {
  IlloBoxes,
  IlloCashRegister,
  IlloCreditBook,
  IlloAddressBook,
  IlloChart,
  IlloCoupons,
  IlloOpenBox,
  IlloSuccess,
  IlloChecklist,
  IlloTeam,
  IlloWallet,
  IlloOffline,
};

export default function Illustrations() {
  return (
    <div className="grid grid-cols-2 gap-4 sm:grid-cols-3 lg:grid-cols-4">
      {Object.entries(scenes).map(([name, Scene]) => (
        <Sample key={name} name={name}>
          <Scene />
        </Sample>
      ))}
    </div>
  );
}
