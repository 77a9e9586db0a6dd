// Gives a drawing that was saved by a drawing program, such as Inkscape, the form that the other tools read. Programs
// - add elements of their own, such as <sodipodi:namedview>,
// - give every element an id, such as "path930"; our ids are names of sprites and nodes,
// - replace ids that occur twice; names that repeat, as in the rows of a list, are therefore in data-name,
// - write changes as style="display:none" instead of display="none", and font sizes as "20px".

// Other properties stay in the style: some, such as mix-blend-mode, have no effect as attributes.
const propertiesReadByTools =
  /(?<=^|;)\s*(display|fill|filter|opacity|clip-path|font-size|font-weight|text-anchor)\s*:\s*([^;]*);?/g;

function normalise(svg) {
  const references = new Set(Array.from(String(svg).matchAll(/(?:url\(|href=")#([^")]+)/g), ([, id]) => id));
  const ids = new Set();
  for (const element of Array.from(svg.getElementsByTagName('*'))) {
    const tag = element.tagName;
    if (tag === 'style') throw new Error('<style> is not supported: save colours as attributes of the shapes');
    if (tag.includes(':')) element.parentNode.removeChild(element);

    const id = element.getAttribute('id');
    if (id && ids.has(id)) throw new Error(`the id ${id} occurs twice: write data-name="${id}" in all these places`);
    ids.add(id);
    const isAutomatic = new RegExp(`^${tag}\\d[\\d-]*$`).test(id);
    if (isAutomatic && !references.has(id)) element.removeAttribute('id');
    if (element.hasAttribute('data-name')) {
      element.setAttribute('id', element.getAttribute('data-name'));
      element.removeAttribute('data-name');
    }

    const style = element.getAttribute('style');
    if (style) {
      for (const [, name, value] of style.matchAll(propertiesReadByTools)) element.setAttribute(name, value);
      element.setAttribute('style', style.replace(propertiesReadByTools, ''));
    }
    const fontSize = element.getAttribute('font-size');
    if (fontSize) element.setAttribute('font-size', fontSize.replace('px', ''));
  }
  return svg;
}

module.exports = normalise;
