export { getMcpServerAddress, useDisconnectMcpConnection, useMcpConnections, type McpConnection } from './mcp'
