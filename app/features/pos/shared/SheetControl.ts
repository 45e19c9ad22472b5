/** Every sheet of the selling screen is opened and closed by the screen. */
export interface SheetControl {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}
