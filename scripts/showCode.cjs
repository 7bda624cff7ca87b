/** Gives each `<Section>` of the gallery, as its `code`, the text that stands between its tags. */
module.exports = ({ types }) => ({
  visitor: {
    Program(program, { file }) {
      program.traverse({
        JSXElement({ node: { openingElement, closingElement } }) {
          if (openingElement.name.name !== 'Section') return;
          const text = file.code.slice(openingElement.end, closingElement.start).trimEnd();
          const [indent = ''] = text.match(/\n +/) ?? [];
          const code = types.stringLiteral(text.replaceAll(indent, '\n').trim());
          openingElement.attributes.push(
            types.jsxAttribute(types.jsxIdentifier('code'), types.jsxExpressionContainer(code)),
          );
        },
      });
    },
  },
});
