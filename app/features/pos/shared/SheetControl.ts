/** Props of a sheet that the selling screen opens and closes. */
export interface SheetControl {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}
