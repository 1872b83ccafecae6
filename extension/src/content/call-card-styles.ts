import theme from '../shared/theme.css?raw'

/**
 * The card's own colours, type and sizes: it takes nothing from the page that it stands in. `!important` on the host
 * wins over whatever the page's own styles say of it.
 */
export const CALL_CARD_STYLES = `
:host {
  all: initial !important;
  position: fixed !important;
  inset: 12px 12px auto auto !important;
  z-index: 2147483647 !important;
  display: block !important;
  width: 320px !important;
  max-width: calc(100% - 24px) !important;
  direction: ltr !important;
}
${theme}
* {
  box-sizing: border-box;
  margin: 0;
}

.card {
  position: relative;
  display: flex;
  flex-direction: column;
  gap: 12px;
  max-height: calc(100vh - 24px);
  overflow: auto;
  padding: 16px;
  border: 1px solid var(--base-border);
  border-radius: 12px;
  background: var(--base-background);
  box-shadow: 0 4px 8px -2px rgb(0 0 0 / 0.08), 0 14px 32px -8px rgb(0 0 0 / 0.24);
  color: var(--base-foreground);
  font: 14px/20px Inter, system-ui, sans-serif;
  -webkit-font-smoothing: antialiased;
  animation: card-in 280ms cubic-bezier(0.2, 0.8, 0.2, 1);
}

@keyframes card-in {
  from {
    opacity: 0;
    translate: 0 -4px;
  }
}

.lead {
  display: flex;
  gap: 12px;
}
.tile {
  display: grid;
  place-items: center;
  flex-shrink: 0;
  width: 40px;
  height: 40px;
  border-radius: 10px;
  background: var(--brand-background-subtle);
}
.mark {
  width: 24px;
  height: 24px;
}
@media (prefers-color-scheme: dark) {
  .mark {
    filter: brightness(0) invert();
  }
}
.title {
  padding-right: 24px;
  font-size: 16px;
  line-height: 24px;
  font-weight: 600;
  text-wrap: balance;
}
.body,
.shortcut {
  color: var(--base-foreground-muted);
}
.body {
  margin-top: 4px;
}
.icon {
  flex-shrink: 0;
  width: 16px;
  height: 16px;
}
.body .icon {
  float: right;
  margin: 2px 0 0 8px;
  color: var(--brand-ring);
}

.pin-callout {
  display: flex;
  gap: 10px;
  padding: 12px;
  border-radius: 10px;
  background: var(--brand-background-subtle);
  color: var(--brand-foreground-subtle);
}
.pin-callout .icon {
  margin-top: 2px;
}
strong {
  font-weight: 600;
}
.pin-callout p,
.shortcut,
kbd {
  font-size: 12px;
  line-height: 16px;
}
kbd {
  display: inline-block;
  min-width: 20px;
  margin: 0 2px;
  padding: 0 5px;
  border: 1px solid var(--base-border);
  border-bottom-width: 2px;
  border-radius: 4px;
  background: var(--base-background-muted);
  color: var(--base-foreground);
  font-family: inherit;
  text-align: center;
}

.close {
  position: absolute;
  top: 12px;
  right: 12px;
  display: grid;
  place-items: center;
  width: 24px;
  height: 24px;
  padding: 0;
  border: 0;
  border-radius: 6px;
  background: none;
  color: var(--base-foreground-muted);
  cursor: pointer;
}
.close:hover {
  background: var(--base-background-hover);
}
.close:focus-visible {
  outline: 2px solid var(--brand-ring);
  outline-offset: 2px;
}

@media (prefers-reduced-motion: reduce) {
  .card {
    animation: none;
  }
}
`
