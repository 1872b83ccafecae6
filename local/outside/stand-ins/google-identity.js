// Stands in for the script of the Google sign-in button. The credential is base64 of {email, name}.
{
  let settings = {}

  const credentialOf = (person) => {
    const bytes = new TextEncoder().encode(JSON.stringify(person))
    return btoa(String.fromCharCode(...bytes))
  }

  const choose = (person, dialog) => {
    dialog.remove()
    settings.callback?.({ credential: credentialOf(person), select_by: 'btn' })
  }

  const openChooser = () => {
    const dialog = document.createElement('dialog')
    dialog.setAttribute('aria-label', 'Choose a Google account')
    const newcomer = { email: `new-${Date.now()}@demo.example`, name: 'New Person' }
    for (const person of [...globalThis.localStandIns.accounts, newcomer]) {
      const button = document.createElement('button')
      button.type = 'button'
      button.textContent = `${person.name} (${person.email})`
      button.style.cssText = 'display:block;margin:4px 0'
      button.addEventListener('click', () => choose(person, dialog))
      dialog.append(button)
    }
    document.body.append(dialog)
    dialog.addEventListener('close', () => dialog.remove())
    dialog.showModal()
  }

  const renderButton = (parent, options = {}) => {
    const button = document.createElement('button')
    button.type = 'button'
    button.textContent = options.text === 'signup_with' ? 'Sign up with Google' : 'Sign in with Google'
    const width = options.width ? `${options.width}px` : '100%'
    button.style.cssText = `width:${width};height:40px;border:1px solid #747775;border-radius:20px;background:#fff;color:#1f1f1f`
    button.addEventListener('click', openChooser)
    parent.replaceChildren(button)
  }

  const id = {
    initialize: (given) => {
      settings = given
    },
    renderButton,
    prompt: () => {},
    cancel: () => {},
    disableAutoSelect: () => {},
  }
  globalThis.google = { ...globalThis.google, accounts: { id } }
}
