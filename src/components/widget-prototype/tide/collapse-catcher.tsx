/** Over the whole screen while a sheet is pinned: the first click beside the widget only folds it. */
export const CollapseCatcher = ({ onClick }: { onClick: () => void }) => (
  <button
    type="button"
    tabIndex={-1}
    aria-label="Collapse widget"
    className="fixed inset-0 cursor-default"
    onClick={onClick}
  />
)
