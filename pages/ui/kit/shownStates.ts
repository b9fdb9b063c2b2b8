/** Like the real states, these hold for the elements around the marked one too. */
const shown = {
  ':hover': '[data-shown="hover"], :has([data-shown="hover"])',
  ':active': '[data-shown="press"], :has([data-shown="press"])',
  ':focus-visible': '[data-shown="focus"]',
  ':focus-within': ':has([data-shown="focus"])',
};

function widen(rules: CSSRuleList) {
  for (const rule of rules) {
    if (rule instanceof CSSStyleRule && !rule.selectorText.includes('data-shown')) {
      let selector = rule.selectorText;
      for (const [state, marked] of Object.entries(shown)) {
        selector = selector.replaceAll(state, `:is(${state}, ${marked})`);
      }
      if (selector !== rule.selectorText) rule.selectorText = selector;
    }
    if ('cssRules' in rule) widen(rule.cssRules as CSSRuleList);
  }
}

/** Lets a sample show a state that only a pointer or the focus can give: `data-shown="hover"`. */
export function allowShownStates() {
  const widenAll = () => {
    for (const sheet of document.styleSheets) widen(sheet.cssRules);
  };
  widenAll();
  new MutationObserver(widenAll).observe(document.head, { childList: true, subtree: true, characterData: true });
}
