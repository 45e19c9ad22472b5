/** A ticket that is torn at `--cut`. Its notches are holes, whatever lies behind it. */
export const ticketClasses =
  'grid grid-cols-[var(--cut)_minmax(0,1fr)] overflow-clip rounded-2xl bg-surface [--cut:5.75rem] sm:[--cut:7rem] [mask:radial-gradient(circle_0.5rem_at_var(--cut)_0,transparent_96%,#000)_0_0/100%_51%_no-repeat,radial-gradient(circle_0.5rem_at_var(--cut)_100%,transparent_96%,#000)_0_100%/100%_51%_no-repeat]';
