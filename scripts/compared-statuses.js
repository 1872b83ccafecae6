// Plain JavaScript, because the linter loads it by itself.
// Keeps what the status of a session means in one place: a comparison elsewhere forgets the next status.
const HOME = /src[\\/]services[\\/]visits[\\/]visit-status\.ts$/
const MESSAGE =
  'Ask visits/visit-status what this status means, or give it one more answer: a comparison forgets the next status.'

const isStatus = (node) => node?.type === 'MemberExpression' && node.object.name === 'VISIT_STATUS'

function create(context) {
  if (HOME.test(context.filename)) return {}
  const check = (node, ...compared) => compared.some(isStatus) && context.report({ node, message: MESSAGE })
  return {
    BinaryExpression: (node) => check(node, node.left, node.right),
    SwitchCase: (node) => check(node, node.test),
  }
}

export default { meta: { name: 'statuses' }, rules: { 'compared-statuses': { create } } }
