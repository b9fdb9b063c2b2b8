const states = { hover: ':hover', press: ':active', focus: ':focus-visible', within: ':focus-within' };

function widen(rules: CSSRuleList) {
  for (const rule of rules) {
    if (rule instanceof CSSStyleRule && !rule.selectorText.includes('data-shown')) {
      let selector = rule.selectorText;
      for (const [name, state] of Object.entries(states)) {
        selector = selector.replaceAll(state, `:is(${state}, [data-shown="${name}"])`);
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
